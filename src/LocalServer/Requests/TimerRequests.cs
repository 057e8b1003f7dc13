using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Timers that continue while the game is closed, and the notifications that the game plans for that time.</summary>
internal static class TimerRequests
{
    private const int MaxTimeout = 366 * 24 * 3600;
    private const int MaxDataLength = 10_000;

    public static void AddTo(RequestTable table)
    {
        table.Add<C2S_timer_sync_data>(Sync);
        table.Add<C2S_timer_add_data>(Add);
        table.Add<C2S_timer_del_data>(Delete);
        table.Add<C2S_push_data>(PlanNotice);
        table.Add<C2S_clear_push_data>((call, data) => call.Player.Notices.RemoveAll(notice => data.types.Contains(notice.type!)));
    }

    public static long NextEnd(PlayerState player) => player.Timers.Count == 0 ? long.MaxValue : player.Timers.Min(End);

    /// <summary>Removes the timers that have ended and notifies the player.</summary>
    public static void NotifyEnded(Call call)
    {
        foreach (var timer in call.Player.Timers.Where(timer => End(timer) <= call.Seconds).OrderBy(End).ToArray())
        {
            call.Player.Timers.Remove(timer);
            call.Notify("S2C_timer_out", new S2C_timer_out_data { id = timer.Id, timeout = timer.Timeout, data = timer.Data });
        }
    }

    private static S2C_timer_sync_data Sync(Call call, C2S_timer_sync_data data)
    {
        var answer = new S2C_timer_sync_data
        {
            min_timeout = call.Settings.Timers.MinTimeout,
            max_count = call.Settings.Timers.MaxCount,
            timers = [.. call.Player.Timers.Where(timer => data.ids?.Contains(timer.Id) ?? true).Select(timer => new TimerData
            {
                id = timer.Id,
                timeout = timer.Timeout,
                elapsed = (int)Math.Min(timer.Timeout, call.Seconds - timer.Start),
                data = timer.Data,
            })],
        };
        NotifyEnded(call);
        call.Online!.KnowsTimers = true;
        return answer;
    }

    private static S2C_timer_add_data Add(Call call, C2S_timer_add_data data)
    {
        var timers = call.Player.Timers;
        Call.Require(data.id is { Length: > 0 and <= 100 } && data.timeout is > 0 and <= MaxTimeout, call.Errors.UnknownItem);
        Call.Require(data.data == null || JsonUtil.ToJson(data.data).Length <= MaxDataLength, call.Errors.TooManyTimers);
        var known = timers.FindIndex(timer => timer.Id == data.id);
        if (known >= 0)
            timers[known] = timers[known] with { Timeout = data.timeout };
        else
        {
            Call.Require(timers.Count < call.Settings.Timers.MaxCount, call.Errors.TooManyTimers);
            timers.Add(new TimerState(data.id!, data.timeout, call.Seconds, data.data));
        }
        return new S2C_timer_add_data { timer_cnt = timers.Count };
    }

    private static S2C_timer_del_data Delete(Call call, C2S_timer_del_data data)
    {
        call.Player.Timers.RemoveAll(timer => data.ids?.Contains(timer.Id) ?? false);
        return new S2C_timer_del_data { timer_cnt = call.Player.Timers.Count };
    }

    /// <summary>Stores a planned notification. A new one replaces the last one of its type. Nothing shows them on this computer.</summary>
    private static object? PlanNotice(Call call, C2S_push_data data)
    {
        var notices = call.Player.Notices;
        Call.Require(data.type is { Length: > 0 and <= 100 } && JsonUtil.ToJson(data).Length <= MaxDataLength, call.Errors.UnknownItem);
        notices.RemoveAll(notice => notice.type == data.type);
        Call.Require(notices.Count < call.Settings.Timers.MaxCount, call.Errors.TooManyTimers);
        notices.Add(data);
        return null;
    }

    private static long End(TimerState timer) => timer.Start + timer.Timeout;
}
