using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The trial payout. It requires some hours online, which videos shorten, and some friends.</summary>
internal static class TrialRequests
{
    public static void AddTo(RequestTable table)
    {
        table.AddBooked<C2S_paypaltrial_reduce_time_data>(ReduceTime, static (_, _) => new S2C_paypaltrial_reduce_time_data { status = 0 });
        table.Add<C2S_friends_info_data>((call, data) => new S2C_friends_info_data
        {
            result = [.. Friend.Of(call, call.Player).Where(friend => data.uids?.Contains(friend.Id) ?? false).Select(friend =>
                new FriendInfo { uid = friend.Id, nick = friend.Nick, icon = "", valid_online_time = friend.OnlineSeconds })],
        });
    }

    public static void Finish(Call call, PlayerState player)
    {
        var rules = call.Conf.paypal_trial!;
        Call.Require(!player.Trial.is_got, call.Errors.AlreadyClaimed);
        Call.Require(InfoBlocks.OnlineSeconds(call, player) >= rules.require_online_time * 3600, call.Errors.NotYet);
        Call.Require(Friend.Of(call, player).Count >= rules.require_friends_count, call.Errors.NotEnoughFriends);
        player.Trial.is_got = true;
        TellTrial(call, player);
    }

    private static void ReduceTime(Call call, C2S_paypaltrial_reduce_time_data data)
    {
        var player = call.Player;
        var rules = call.Conf.paypal_trial!;
        Call.Require(player.Today.TrialVideos < rules.ads_daily_limit, call.Errors.AlreadyClaimed);
        Call.Require(call.Seconds >= player.Trial.last_ad_time + rules.ads_cooldown_time, call.Errors.NotYet);
        player.Today.TrialVideos++;
        player.Trial.last_ad_time = call.Seconds;
        player.Trial.valid_online_time += (int)(rules.ads_reduce_time * 3600);
        TellTrial(call, player);
    }

    private static void TellTrial(Call call, PlayerState player) => call.Notify("S2C_info", InfoBlocks.Build(call, player, ["paypal_trial"]));
}
