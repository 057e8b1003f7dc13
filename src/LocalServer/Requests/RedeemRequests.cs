using System.Globalization;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Orders of cards and cash. The server only stores them. Nobody is ever paid.</summary>
internal static class RedeemRequests
{
    private const int PayPal = 2;
    private const int PayPalGold = 40;
    private const int MaxOrders = 200;

    public static void AddTo(RequestTable table)
    {
        table.Add<C2S_gift_list_data>((call, data) =>
            new JsonObject { ["gift_list"] = call.Settings.Gifts[data.country ?? ""]?.DeepClone() ?? new JsonArray() });
        table.Add<C2S_gift_country_data>((call, _) =>
            new S2C_gift_country_data { countries = [.. call.Settings.Gifts.Select(country => country.Key)] });
        table.AddBooked<C2S_redeem_data>(OrderGift, static (call, data) => KeepAccount(call, data.redeem_email));
        table.AddBooked<C2S_redeem_cash_data>(OrderCash, static (call, data) => KeepAccount(call, data.redeem_email));
        table.AddBooked<C2S_redeem_spec_coin_data>(OrderCoins, static (call, data) => KeepAccount(call, data.redeem_email));
        table.Add<C2S_redeem_history_data>(History);
    }

    private static void OrderGift(Call call, C2S_redeem_data data)
    {
        var player = call.Player;
        var (country, provider, gift) = FindGift(call, data.id);
        Wallet.ChangeCredit(call, player, -gift.credit, "Gift");
        player.Gifts.Insert(0, new GiftRecordData
        {
            id = player.Personal.redeem_cnt.ToString(CultureInfo.InvariantCulture),
            time = call.Seconds,
            country = country,
            provider = provider,
            type = gift.type,
            currency = gift.currency,
            amount = gift.amount,
            credit = gift.credit,
        });
        CountOrder(player);
    }

    private static void OrderCash(Call call, C2S_redeem_cash_data data)
    {
        var player = call.Player;
        Call.Require(data.amount is > 0 and <= 1e9, call.Errors.WrongAmount);
        var usd = (decimal)data.amount / (decimal)call.Conf.redeem_cash!.USD_rate;
        if (data.paypal_trial)
            TrialRequests.Finish(call, player);
        else
            Wallet.ChangeUsd(call, player, -usd);
        player.Cashes.Insert(0, new CashRecordData
        {
            time = call.Seconds,
            USD = (double)usd,
            amount = data.amount,
            country = Shorten(data.country),
            currency = call.Conf.redeem_cash.currency,
        });
        CountOrder(player);
    }

    private static void OrderCoins(Call call, C2S_redeem_spec_coin_data data)
    {
        var player = call.Player;
        var type = data.type ?? "PP";
        Call.Require(player.Coins.ContainsKey(type), call.Errors.UnknownItem);
        Call.Require(data.amount is > 0 and <= 1e9, call.Errors.WrongAmount);
        var orders = player.CoinOrders.Count(order => order.ItemId == data.item_id);
        if (data.item_id == 0)
            Call.Require(Friend.Of(call, player).Count >= (orders + 1) * call.Conf.spec_coins!.PP!.switch_pre!.friends, call.Errors.NotEnoughFriends);
        else
            Call.Require(orders < Math.Max(1, data.limit_cnt), call.Errors.AlreadyClaimed);

        var amount = (decimal)data.amount;
        Call.Require(Wallet.Covers(player.Coins[type], amount), call.Errors.NotEnoughCash);
        if (IsPaidHere(player, data.item_id))
            Wallet.ChangeCoins(call, player, type, -amount);
        var currency = call.Conf.redeem_cash!.currency!;
        player.CoinOrders.Insert(0, new CoinOrder(type, data.item_id, call.Seconds, amount, amount, Shorten(data.country), currency));
        CountOrder(player);
    }

    /// <summary>
    /// Returns true if the server charges the price. The game charges it for cards other than PayPal, in <c>Exchange_VellCtrl.Start</c>. Change both
    /// together, otherwise a card is charged twice or never.
    /// </summary>
    private static bool IsPaidHere(PlayerState player, int card)
    {
        if (Tables.Row("ActivityCard", card) is not { } row)
            return true;
        var lang = player.Lang.TrimStart('@');
        var countries = Tables.Rows("CardLocal");
        var country = countries.FirstOrDefault(one => (string?)one["Codename"] == lang)
            ?? countries.FirstOrDefault(one => (string?)one["Codename"] == lang.Split('_')[0])
            ?? countries[0];
        return (int)row["CardType"]! != PayPalGold && (int)country["CardType"]! == PayPal;
    }

    private static S2C_redeem_history_data History(Call call, C2S_redeem_history_data data) => new()
    {
        type = data.type,
        records = [.. call.Player.CoinOrders.Where(order => order.Type == data.type).Select(order => new SpecCoinRecordData
        {
            time = order.Time,
            coins = (float)order.Coins,
            amount = (double)order.Amount,
            country = order.Country,
            currency = order.Currency,
        })],
    };

    private static (string Country, string Provider, GiftsData Gift) FindGift(Call call, int id)
    {
        foreach (var (country, groups) in call.Settings.Gifts)
            foreach (var group in JsonUtil.FromJson<List<DiamondTypeCardData>>(groups!.ToJsonString())!)
                if (group.gifts!.Find(gift => gift.id == id) is { } gift)
                    return (country, group.provider!, gift);
        throw new Refusal(call.Errors.UnknownItem);
    }

    private static string Shorten(string? country) => country is { Length: <= 10 } ? country : "";

    private static void CountOrder(PlayerState player)
    {
        Trim(player.Gifts);
        Trim(player.Cashes);
        Trim(player.CoinOrders);
        player.Personal.redeem_cnt++;
    }

    /// <summary>Stores the e-mail address of an order. A repeated order may contain a corrected one.</summary>
    private static object? KeepAccount(Call call, string? email)
    {
        if (email is { Length: > 0 and <= 200 })
            call.Player.Personal.redeem_email = email;
        return null;
    }

    private static void Trim<T>(List<T> orders)
    {
        if (orders.Count > MaxOrders)
            orders.RemoveRange(MaxOrders, orders.Count - MaxOrders);
    }
}
