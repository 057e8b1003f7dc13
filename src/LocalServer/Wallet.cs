using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The balances. Kept as decimals; the game reckons in floats, so a hundredth too little is still enough.</summary>
internal static class Wallet
{
    private const decimal Slack = 0.01m;
    private const int MostCredit = 2_000_000_000;
    private const decimal MostMoney = 1_000_000_000;
    private const int KeptRecords = 50;

    public static void ChangeCredit(Call call, PlayerState player, long change, string? from)
    {
        RequireBooking(call, change);
        var credit = player.Credit + change;
        Call.Require(credit >= 0, call.Errors.NotEnoughCredit);
        Call.Require(credit <= MostCredit, call.Errors.WrongAmount);
        player.Credit = (int)credit;
        call.NoteChange(player, "credit");
        player.CreditRecords.Insert(0, new CreditRecordData
        {
            id = (player.CreditRecords.FirstOrDefault()?.id ?? 0) + 1,
            time = call.Seconds,
            from = from?[..Math.Min(from.Length, 100)],
            change = (int)change,
            amount = player.Credit,
        });
        if (player.CreditRecords.Count > KeptRecords)
            player.CreditRecords.RemoveAt(KeptRecords);
    }

    public static void ChangeCoins(Call call, PlayerState player, string type, decimal change)
    {
        player.Coins[type] = Add(call, player.Coins[type], change);
        player.IsSlotRedeemOpen |= player.Coins["PP"] >= 1;
        call.NoteChange(player, "SPEC_COIN");
    }

    public static void ChangeUsd(Call call, PlayerState player, decimal change)
    {
        player.Usd = Add(call, player.Usd, change);
        call.NoteChange(player, "USD");
    }

    /// <summary>Pays a reward of the game's kinds: 2 is credit, 3 is cash, which the player holds as "PP".</summary>
    public static void Pay(Call call, PlayerState player, int type, int amount, string from)
    {
        if (type == 2)
            ChangeCredit(call, player, amount, from);
        else
            ChangeCoins(call, player, "PP", amount);
    }

    /// <summary>A rounded price may exceed what there is by a hundredth; nothing buys nothing.</summary>
    public static bool Covers(decimal balance, decimal price) => price <= balance || (balance >= Slack && price <= balance + Slack);

    private static decimal Add(Call call, decimal balance, decimal change)
    {
        RequireBooking(call, change);
        Call.Require(Covers(balance, -change), call.Errors.NotEnoughCash);
        Call.Require(balance + change <= MostMoney, call.Errors.WrongAmount);
        return Math.Max(0, balance + change);
    }

    /// <summary>Any other request may come twice when its answer is lost, and would take the price twice.</summary>
    private static void RequireBooking(Call call, decimal change)
    {
        if (change < 0 && !call.IsBookedOnce)
            throw new NotSupportedException("It takes something from a balance, so it needs AddBooked and a BookedC2SJsonProto.");
    }
}
