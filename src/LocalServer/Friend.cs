namespace Quillmoor.LocalServer;

/// <summary>An invited friend: another player of this server, or an invented one from the settings.</summary>
internal sealed record Friend(string Id, string Nick, long Since, int OnlineSeconds = 0, bool IsAsleep = false)
{
    private const int DaysAwake = 3;

    /// <summary>Returns all friends of a player. An invented friend can be asleep from the day after joining.</summary>
    public static List<Friend> Of(Call call, PlayerState player) =>
    [
        .. Invented(call, player, hasJoined: true).Select(friend => new Friend(friend.Id, friend.Nick, player.RegisteredAt, friend.Online,
            friend.Asleep && friend.FromDay < DaysSinceShare(player) && !IsAwake(player, friend.Id))),
        .. player.Friends,
    ];

    /// <summary>
    /// Returns the invented friends who have joined, or those who will. They join one after the other, depending on the login days since the
    /// player has shared the game. Before that there are none.
    /// </summary>
    public static IEnumerable<InventedFriend> Invented(Call call, PlayerState player, bool hasJoined) =>
        call.Settings.Friends.Where(friend => player.SharedOnDay > 0 && (friend.FromDay <= DaysSinceShare(player)) == hasJoined);

    /// <summary>Returns the coins that the player has collected for waking up this friend.</summary>
    public static int Earned(Call call, PlayerState player, string id) =>
        player.Earned.TryGetValue(id, out var earned) ? earned : EarlierVersions.GetEarned(call, player, id);

    /// <summary>Returns true if the player has woken up this friend in the last <see cref="DaysAwake"/> login days.</summary>
    private static bool IsAwake(PlayerState player, string id) => player.Woken.Contains(id) && player.LoginDays < player.WokenOnDay + DaysAwake;

    private static int DaysSinceShare(PlayerState player) => player.LoginDays - player.SharedOnDay + 1;

    /// <summary>Pays the reward for new friends, and sends their number to the player.</summary>
    public static void Welcome(Call call, PlayerState player)
    {
        PayForNew(call, player);
        call.Notify("S2C_info", InfoBlocks.Build(call, player, ["invite", "invite_wakeup"]), to: player.Uid);
    }

    /// <summary>Pays the reward for friends who have joined since the last call, in cash or in coins.</summary>
    public static void PayForNew(Call call, PlayerState player)
    {
        var newFriends = Of(call, player).Count - player.PaidFriends;
        if (newFriends <= 0)
            return;
        player.PaidFriends += newFriends;
        if (call.Settings.GiftsSwitch)
            Wallet.ChangeUsd(call, player, newFriends * (decimal)call.Conf.invite!.USD);
        else
            Wallet.ChangeCredit(call, player, newFriends * call.Conf.invite!.credit, "Invite");
    }
}
