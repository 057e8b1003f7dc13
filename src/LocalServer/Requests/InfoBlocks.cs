using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>
/// Builds the blocks of <see cref="S2C_info"/>. The game replaces a value whenever its key is present, so a block contains no other keys.
/// Empty lists are sent too.
/// </summary>
internal static class InfoBlocks
{
    private static readonly Dictionary<string, Func<Call, PlayerState, JsonNode?>> Blocks = new()
    {
        ["basic"] = Basic,
        ["personal"] = (_, player) => JsonUtil.ToJsonObject(player.Personal),
        ["credits"] = (_, player) => List(player.CreditRecords),
        ["gifts"] = (_, player) => List(player.Gifts),
        ["redeem_cashes"] = (_, player) => List(player.Cashes),
        ["redeem_spec_coin_history"] = (_, player) => List(player.CoinOrders.Select(order =>
            new redeem_history { type = order.Type, item_id = order.ItemId, time = order.Time, amount = (float)order.Coins })),
        ["invite"] = Invite,
        ["invite_wakeup"] = InviteWakeup,
        ["SPEC_COINs"] = (_, _) => new JsonObject(),
        ["SPEC_COIN_records"] = CoinRecords,
        ["paypal_trial"] = Trial,
        ["rank_commision"] = Commissions,
    };

    public static JsonObject Build(Call call, PlayerState player, IEnumerable<string?> names) =>
        new(names.OfType<string>().Distinct().Where(Blocks.ContainsKey).Select(name => KeyValuePair.Create(name, Blocks[name](call, player))));

    public static JsonObject Basic(Call call, PlayerState player) => new()
    {
        ["credit"] = player.Credit,
        ["USD"] = player.Usd,
        ["SPEC_COIN"] = Coins(player),
        ["IDP"] = call.Settings.IDP,
        ["gifts_switch"] = call.Settings.GiftsSwitch,
        ["daily_check_in"] = JsonUtil.ToJsonObject(CheckInRequests.State(call, player)),
        ["IAP_items"] = List(player.Purchases),
        ["REDEEM_INVITEs"] = new JsonObject { ["INVITE"] = List(player.InviteRewards) },
    };

    /// <summary>Returns all coins, because the game replaces them together.</summary>
    public static JsonObject Coins(PlayerState player) =>
        new(player.Coins.Select(coin => KeyValuePair.Create(coin.Key, (JsonNode?)coin.Value)));

    public static int OnlineSeconds(Call call, PlayerState player) =>
        player.Trial.valid_online_time + (int)(call.Online is { } online ? Math.Max(0, call.Seconds - online.Since) : 0);

    private static JsonObject Invite(Call call, PlayerState player)
    {
        var friends = Friend.Of(call, player);
        return new JsonObject
        {
            ["code"] = player.InviteCode,
            ["count"] = friends.Count,
            ["credit"] = friends.Count * call.Conf.invite!.credit,
            ["friends"] = List(friends.Select(friend => friend.Id)),
            ["history"] = List(friends.Select(friend => new History { time = friend.Since, uid = friend.Id })),
        };
    }

    private static JsonObject InviteWakeup(Call call, PlayerState player)
    {
        var friends = Friend.Of(call, player);
        var asleep = friends.Count(friend => friend.IsAsleep);
        return new JsonObject
        {
            ["can_wakeup"] = asleep > 0,
            ["summary"] = JsonUtil.ToJsonObject(new InviteWakeup_summary
            {
                count = friends.Count,
                active = friends.Count - asleep,
                credit = call.Settings.WakeupCredit,
                pending = player.Uncollected.Count * call.Settings.WakeupCredit,
                total = player.TotalCommission,
            }),
        };
    }

    private static JsonArray Commissions(Call call, PlayerState player) =>
        List(Friend.Of(call, player).Select(friend => new WakeUpCommission
        {
            uid = friend.Id,
            nick = friend.Nick,
            icon = "",
            commission = Friend.Earned(call, player, friend.Id),
            pending_commission = player.Uncollected.Contains(friend.Id) ? new() { [friend.Id] = player.Uncollected.Count(id => id == friend.Id) * call.Settings.WakeupCredit } : [],
        }));

    private static JsonObject CoinRecords(Call call, PlayerState player)
    {
        var friends = Friend.Of(call, player)
            .Select(friend => new FriendItem { uid = friend.Id, nick = friend.Nick, icon = "", type = SpecCoinRedeenItemType.friend });
        var coming = Friend.Invented(call, player, hasJoined: false)
            .Select(friend => new FriendItem { uid = friend.Id, nick = friend.Nick, icon = "", type = SpecCoinRedeenItemType.preFriend });
        return new JsonObject
        {
            ["PP"] = new JsonObject
            {
                ["switch_open"] = player.IsSlotRedeemOpen,
                ["switch_cnt"] = player.SlotRedeems.Count(),
                ["switch_coins"] = player.SlotRedeems.Sum(order => order.Coins),
                ["friend_cnt"] = friends.Count(),
                ["friends"] = List(friends),
                ["pre_friend_cnt"] = coming.Count(),
                ["pre_friends"] = List(coming),
            },
        };
    }

    private static JsonObject Trial(Call call, PlayerState player)
    {
        var trial = JsonUtil.ToJsonObject(player.Trial)!;
        trial["valid_online_time"] = OnlineSeconds(call, player);
        trial["today_watchad_cnt"] = player.Today.TrialVideos;
        trial["last_beat_time"] = call.Seconds;
        return trial;
    }

    public static JsonArray List<T>(IEnumerable<T> rows) => new([.. rows.Select(row => JsonNode.Parse(JsonUtil.ToJson(row)))]);
}
