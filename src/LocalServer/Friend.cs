namespace Quillmoor.LocalServer;

/// <summary>Somebody the player has invited: another player of this server, or one that the settings invent.</summary>
internal sealed record Friend(string Id, string Nick, long Since, int OnlineSeconds = 0, bool IsAsleep = false)
{
    /// <summary>Invented friends join one after the other, by the player's days with a login.</summary>
    public static List<Friend> Of(Call call, PlayerState player) =>
    [
        .. call.Settings.Friends.Where(friend => friend.FromDay <= player.LoginDays).Select(friend =>
            new Friend(friend.Id, friend.Nick, player.RegisteredAt, friend.Online, friend.Asleep && !player.Woken.Contains(friend.Id))),
        .. player.Friends,
    ];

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
