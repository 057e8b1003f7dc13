namespace Quillmoor.LocalServer;

/// <summary>An invited friend: another player of this server, or an invented one from the settings.</summary>
internal sealed record Friend(string Id, string Nick, long Since, int OnlineSeconds = 0, bool IsAsleep = false)
{
    private const int DaysAwake = 3;

    /// <summary>Returns all friends of a player. Invented friends join one after the other, depending on the player's login days.</summary>
    public static List<Friend> Of(Call call, PlayerState player) =>
    [
        .. call.Settings.Friends.Where(friend => friend.FromDay <= player.LoginDays).Select(friend =>
            new Friend(friend.Id, friend.Nick, player.RegisteredAt, friend.Online, friend.Asleep && !IsAwake(player, friend.Id))),
        .. player.Friends,
    ];

    /// <summary>Returns the coins that the player has collected for waking up this friend.</summary>
    public static int Earned(Call call, PlayerState player, string id) =>
        player.Earned.TryGetValue(id, out var earned) ? earned : EarlierVersions.GetEarned(call, player, id);

    /// <summary>Returns true if the player has woken up this friend in the last <see cref="DaysAwake"/> login days.</summary>
    private static bool IsAwake(PlayerState player, string id) => player.Woken.Contains(id) && player.LoginDays < player.WokenOnDay + DaysAwake;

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
