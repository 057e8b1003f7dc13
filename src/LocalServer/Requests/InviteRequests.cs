using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

internal static class InviteRequests
{
    public static void AddTo(RequestTable table)
    {
        table.AddBooked<C2S_invited_data>(EnterCode, static (call, _) => new S2C_invited_data { invited = 1, credit = call.Player.Credit });
        table.AddBooked<C2S_redeem_invite_data>(ClaimReward);
        table.AddBooked<C2S_invite_wakeup_data>(Wake, SendFriends);
        table.AddBooked<C2S_invite_wakeup_collect_data>(Collect, SendFriends);
    }

    /// <summary>Accepts a friend's code. Sends the new balance before the answer, because the game shows the bonus when the answer arrives.</summary>
    private static void EnterCode(Call call, C2S_invited_data data)
    {
        var player = call.Player;
        var code = (data.code ?? "").Trim().ToUpperInvariant();
        Call.Require(player.Personal.invited == 0, call.Errors.AlreadyInvited);
        Call.Require(code != player.InviteCode, call.Errors.OwnCode);
        if (call.Store.FindByCode(code) is { } uid && call.Open(uid) is { } inviter)
        {
            inviter.Friends.Add(new Friend(player.InviteCode, player.Name, call.Seconds));
            Friend.Welcome(call, inviter);
        }
        else
            Call.Require(IsFromElsewhere(call, code), call.Errors.UnknownCode);

        player.Personal.invited = 1;
        call.InfoNotice = InfoNotice.BeforeAnswer;
        Wallet.ChangeCredit(call, player, call.Conf.invite!.invited_credit, "Invited");
    }

    private static bool IsFromElsewhere(Call call, string code) =>
        call.Settings.Friends.Any(friend => friend.Code == code) || SessionRequests.IsInviteCode(code)
        || Tables.Rows("SpecialInviteReward").Any(row => ((string?)row["code"])?.Trim() == code);

    private static void ClaimReward(Call call, C2S_redeem_invite_data data)
    {
        var player = call.Player;
        var row = Tables.Row("Invite", data.id);
        Call.Require(row != null, call.Errors.UnknownItem);
        // A game that has lost the answer asks again.
        if (player.InviteRewards.Exists(claimed => claimed.id == data.id))
            return;
        Call.Require(Friend.Of(call, player).Count >= (int)row!["InviteNum"]!, call.Errors.NotEnoughFriends);
        player.InviteRewards.Add(new InviteHistory { id = data.id, price = (int)row["PayPalCardPrice"]!, cnt = 1 });
        call.NoteChange(player, "REDEEM_INVITEs");
    }

    private static void Wake(Call call, C2S_invite_wakeup_data data)
    {
        var player = call.Player;
        var asleep = Friend.Of(call, player).Where(friend => friend.IsAsleep).Select(friend => friend.Id).ToArray();
        if (asleep.Length == 0)
            return;
        foreach (var id in asleep)
            player.Earned[id] = Friend.Earned(call, player, id);
        player.Woken = [.. player.Woken.Union(asleep)];
        player.WokenOnDay = player.LoginDays;
        player.Uncollected.AddRange(asleep);
    }

    /// <summary>Pays the coins for friends who were woken up.</summary>
    private static void Collect(Call call, C2S_invite_wakeup_collect_data data)
    {
        var player = call.Player;
        var pending = player.Uncollected.Count * call.Settings.WakeupCredit;
        Call.Require(pending > 0, call.Errors.AlreadyClaimed);
        Wallet.ChangeCredit(call, player, pending, "Wakeup");
        player.TotalCommission += pending;
        foreach (var id in player.Uncollected)
            player.Earned[id] = player.Earned.GetValueOrDefault(id) + call.Settings.WakeupCredit;
        player.Uncollected.Clear();
    }

    /// <summary>Sends the new state of the friends after the answer. A repeated request gets it again.</summary>
    private static object? SendFriends(Call call, BookedData data)
    {
        call.Notify("S2C_info", InfoBlocks.Build(call, call.Player, ["invite_wakeup", "rank_commision"]));
        return null;
    }
}
