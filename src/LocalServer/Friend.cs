namespace Quillmoor.LocalServer;

/// <summary>Somebody the player has invited: another player of this server, or one that the settings invent.</summary>
internal sealed record Friend(string Id, string Nick, long Since, int OnlineSeconds = 0, bool IsAsleep = false)
{
    private const int DaysAwake = 3;

    /// <summary>Invented friends join one after the other, by the player's days with a login.</summary>
    public static List<Friend> Of(Call call, PlayerState player) =>
    [
        .. call.Settings.Friends.Where(friend => friend.FromDay <= player.LoginDays).Select(friend =>
            new Friend(friend.Id, friend.Nick, player.RegisteredAt, friend.Online, friend.Asleep && !IsAwake(player, friend.Id))),
        .. player.Friends,
    ];

    /// <summary>What waking this friend up has brought so far.</summary>
    public static int Earned(Call call, PlayerState player, string id) =>
        player.Earned.TryGetValue(id, out var earned) ? earned : EarlierVersions.GetEarned(call, player, id);

    /// <summary>Whoever was woken up falls asleep again after some of the player's days.</summary>
    private static bool IsAwake(PlayerState player, string id) => player.Woken.Contains(id) && player.LoginDays < player.WokenOnDay + DaysAwake;

    /// <summary>Each friend pays once, in what the game shows for him.</summary>
    public static void PayForNew(Call call, PlayerState player)
    {
        var fresh = Of(call, player).Count - player.PaidFriends;
        if (fresh <= 0)
            return;
        player.PaidFriends += fresh;
        if (call.Settings.GiftsSwitch)
            Wallet.ChangeUsd(call, player, fresh * (decimal)call.Conf.invite!.USD);
        else
            Wallet.ChangeCredit(call, player, fresh * call.Conf.invite!.credit, "Invite");
    }
}
