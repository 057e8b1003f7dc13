using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The daily check-in. Each day brings the next reward of the table "CheckIn".</summary>
internal static class CheckInRequests
{
    public static void AddTo(RequestTable table) => table.AddBooked<C2S_daily_check_in_data>(
        CheckIn, static (call, _) => new S2C_daily_check_in_data { credit = call.Player.Credit, daily_check_in = State(call, call.Player) });

    /// <summary>Returns the index of today's reward, and the seconds until midnight if it was claimed (otherwise 0).</summary>
    public static BasicDailyCheckIn State(Call call, PlayerState player)
    {
        var isDone = player.LastCheckInDay >= player.DayNumber;
        return new BasicDailyCheckIn
        {
            day = player.CheckInDay - (isDone ? 1 : 0),
            next_time = isDone ? (int)Math.Ceiling((call.Now.Date.AddDays(1) - call.Now.DateTime).TotalSeconds) : 0,
        };
    }

    public static void NotifyNewDay(Call call) => call.NoteChange(call.Player, "daily_check_in");

    private static void CheckIn(Call call, C2S_daily_check_in_data data)
    {
        var player = call.Player;
        var day = player.DayNumber - (call.IsLate(data) ? 1 : 0);
        Call.Require(player.LastCheckInDay < day, call.Errors.AlreadyClaimed);
        var row = Tables.Row("CheckIn", player.CheckInDay + 1);
        Call.Require(row != null, call.Errors.UnknownItem);
        player.CheckInDay++;
        player.LastCheckInDay = day;
        Wallet.ChangeCredit(call, player, (int)row!["reward"]!, "CheckIn");
        call.NoteChange(player, "daily_check_in");
    }
}
