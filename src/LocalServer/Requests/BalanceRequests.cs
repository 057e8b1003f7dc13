using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Changes of balances that the game calculates itself. The server only checks their limits.</summary>
internal static class BalanceRequests
{
    public static void AddTo(RequestTable table)
    {
        table.AddBooked<C2S_update_spec_coin_data>(UpdateCoins, static (call, data) => new S2C_update_spec_coin_data
        {
            type = data.type,
            change = data.change,
            spec_coin = (double)call.Player.Coins[data.type],
            switch_open = call.Player.IsSlotRedeemOpen,
        });
        table.AddBooked<C2S_update_credit_data>(UpdateCredit, static (call, _) => new S2C_update_credit_data { credit = call.Player.Credit });
        table.AddBooked<C2S_update_usd_data>(UpdateUsd, static (call, _) => new S2C_update_usd_data { usd = (double)call.Player.Usd });
        table.AddBooked<C2S_credit2USD_data>(ExchangeCredit, static (call, _) => new S2C_credit2USD_data { USD = (double)call.Player.Usd });
    }

    private static void UpdateCoins(Call call, C2S_update_spec_coin_data data)
    {
        var player = call.Player;
        var change = Amount(call, data.change);
        Call.Require(player.Coins.ContainsKey(data.type) && Tables.Allows(data.conf_pos, change), call.Errors.WrongAmount);
        Wallet.ChangeCoins(call, player, data.type, change);
        call.InfoNotice = InfoNotice.InAnswer;
    }

    private static void UpdateCredit(Call call, C2S_update_credit_data data)
    {
        var change = (long)data.change * data.times;
        Call.Require(data.times > 0 && Tables.Allows(data.conf_pos, data.change), call.Errors.WrongAmount);
        Wallet.ChangeCredit(call, call.Player, change, data.from);
        call.InfoNotice = InfoNotice.InAnswer;
    }

    /// <summary>Sends the correct balance instead of a refusal, because the game has already added the change to its own.</summary>
    private static void UpdateUsd(Call call, C2S_update_usd_data data)
    {
        var player = call.Player;
        try
        {
            var change = Amount(call, data.change);
            Call.Require(data.times > 0 && Tables.Allows(data.conf_pos, change), call.Errors.WrongAmount);
            change *= data.times;
            var gain = Math.Max(0, change);
            Call.Require(player.Today.UsdGained + gain <= Limit(data.day_limit_conf_pos), call.Errors.WrongAmount);
            Call.Require(player.UsdGained + gain <= Limit(data.total_limit_conf_pos), call.Errors.WrongAmount);
            Wallet.ChangeUsd(call, player, change);
            call.InfoNotice = InfoNotice.InAnswer;
            player.Today.UsdGained += gain;
            player.UsdGained += gain;
        }
        catch (Refusal refusal)
        {
            call.Session.Report($"C2S_update_usd refused: {refusal.Message}");
        }
    }

    private static void ExchangeCredit(Call call, C2S_credit2USD_data data)
    {
        var player = call.Player;
        Call.Require(data.credit > 0, call.Errors.WrongAmount);
        Wallet.ChangeCredit(call, player, -data.credit, "credit2USD");
        Wallet.ChangeUsd(call, player, data.credit / (decimal)call.Settings.GiftsCreditExchangeRate);
    }

    private static decimal Limit(List<object?>? position) =>
        Tables.At(position) is JsonValue value && value.TryGetValue<decimal>(out var limit) ? limit : decimal.MaxValue;

    /// <summary>Converts a number of the game to a decimal, which rounds it to 15 digits.</summary>
    private static decimal Amount(Call call, double value)
    {
        Call.Require(Math.Abs(value) <= 1e9, call.Errors.WrongAmount);
        return (decimal)value;
    }
}
