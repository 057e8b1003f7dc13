/*
 * Converts three kinds of server records into one shape with a time, a status and a finished
 * title, for the wallet's rows and its button. Null lists become empty ones.
 */
namespace Quillmoor;

/// <summary>The kinds of past redemptions in the wallet.</summary>
public enum GiftWalletKind
{
    diamondCard = 0,
    palPayCard = 1,
    specCoin = 2,
}

/// <summary>A past redemption, as the wallet and its button show it.</summary>
public sealed record WalletRecord(long Time, int Status, string Title)
{
    public static List<WalletRecord> Of(List<GiftRecordData>? records) =>
        [.. (records ?? []).Select(static gift =>
            new WalletRecord(gift.time, gift.status, $"{gift.provider} {LangueText.GetText(gift.type ?? "")} {Money(gift.currency, gift.amount)}"))];

    public static List<WalletRecord> Of(List<CashRecordData>? records) =>
        [.. (records ?? []).Select(static cash => new WalletRecord(cash.time, cash.status, Describe("cash redeem{0}", cash.currency, cash.amount)))];

    public static List<WalletRecord> Of(List<SpecCoinRecordData>? records) =>
        [.. (records ?? []).Select(static coin => new WalletRecord(coin.time, coin.status, Describe("paypal redeem{0}", coin.currency, coin.amount)))];

    /// <summary>
    /// A translation has to keep {0}, or the amount is lost. Untranslated, "cash redeem{0}" with $
    /// and 5 gives "cash redeem$5".
    /// </summary>
    private static string Describe(string key, string? currency, double amount) => LangueText.GetText(key).Replace("{0}", Money(currency, amount));

    /// <summary>
    /// A null currency adds nothing, so only the number remains.
    /// </summary>
    private static string Money(string? currency, double amount) => currency + amount.ToString(CultureInfo.InvariantCulture);
}
