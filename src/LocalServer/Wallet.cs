using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>Changes the players' balances.</summary>
internal static class Wallet
{
    /// <summary>The game calculates with floating-point numbers, so its prices may differ by this amount.</summary>
    private const decimal Tolerance = 0.01m;
    private const int MaxCredit = 2_000_000_000;
    private const decimal MaxMoney = 1_000_000_000;
    private const int MaxRecords = 50;

    public static void ChangeCredit(Call call, PlayerState player, long change, string? from)
    {
        RequireBooking(call, change);
        var credit = player.Credit + change;
        Call.Require(credit >= 0, call.Errors.NotEnoughCredit);
        Call.Require(credit <= MaxCredit, call.Errors.WrongAmount);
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
        if (player.CreditRecords.Count > MaxRecords)
            player.CreditRecords.RemoveAt(MaxRecords);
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

    /// <summary>Pays a reward.</summary>
    /// <param name="type">2 for credit, any other number for cash ("PP").</param>
    public static void Pay(Call call, PlayerState player, int type, int amount, string from)
    {
        if (type == 2)
            ChangeCredit(call, player, amount, from);
        else
            ChangeCoins(call, player, "PP", amount);
    }

    /// <summary>
    /// Returns true if the balance covers the price. A rounded price may be 0.01 higher than the balance, unless the balance is below 0.01.
    /// </summary>
    public static bool Covers(decimal balance, decimal price) => price <= balance || (balance >= Tolerance && price <= balance + Tolerance);

    private static decimal Add(Call call, decimal balance, decimal change)
    {
        RequireBooking(call, change);
        Call.Require(Covers(balance, -change), call.Errors.NotEnoughCash);
        Call.Require(balance + change <= MaxMoney, call.Errors.WrongAmount);
        return Math.Max(0, balance + change);
    }

    /// <summary>Throws if the request could charge a price twice: a game sends a request again if its answer is lost.</summary>
    private static void RequireBooking(Call call, decimal change)
    {
        if (change < 0 && !call.IsBookedOnce)
            throw new NotSupportedException("A request that charges a balance needs AddBooked and a BookedC2SJsonProto.");
    }
}
