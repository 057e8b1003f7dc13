using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>One reward a day along the ladder of the check-in table.</summary>
internal static class CheckInRequests
{
    public static void AddTo(RequestTable table) => table.AddBooked<C2S_daily_check_in_data>(
        CheckIn, static (call, _) => new S2C_daily_check_in_data { credit = call.Player.Credit, daily_check_in = State(call, call.Player) });

    /// <summary>The day of the ladder moves on at midnight; until then the next time tells that today is done.</summary>
    public static BasicDailyCheckIn State(Call call, PlayerState player)
    {
        var isDone = IsDone(call, player, call.Date);
        return new BasicDailyCheckIn
        {
            day = player.CheckInDay - (isDone ? 1 : 0),
            next_time = isDone ? (int)Math.Ceiling((call.Now.Date.AddDays(1) - call.Now.DateTime).TotalSeconds) : 0,
        };
    }

    /// <summary>Moving the clock to and fro brings no more rewards than there were days.</summary>
    private static bool IsDone(Call call, PlayerState player, DateOnly day) => player.LastCheckIn >= day || player.CheckInDay >= call.PossibleDays(player);

    public static void PushNewDay(Call call) => Wallet.Tell(call, call.Player, "daily_check_in");

    private static void CheckIn(Call call, C2S_daily_check_in_data data)
    {
        var player = call.Player;
        var day = call.DayOf(data);
        Call.Require(!IsDone(call, player, day), call.Errors.AlreadyClaimed);
        var row = Tables.Row("CheckIn", player.CheckInDay + 1);
        Call.Require(row != null, call.Errors.UnknownItem);
        player.CheckInDay++;
        player.LastCheckIn = day;
        Wallet.ChangeCredit(call, player, (int)row!["reward"]!, "CheckIn");
        Wallet.Tell(call, player, "daily_check_in", "credit");
    }
}
