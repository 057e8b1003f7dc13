namespace Quillmoor;

/// <summary>Amounts, times and accounts as the cash-out screens show them. Balances are dollars; the player sees the country's currency.</summary>
public static partial class ExchangeUtil
{
    private const int CentsInDollar = 100;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public static Exchange_CommonModel GetCommonModel() => ModuleMgr.Instance.GetModel<Exchange_CommonModel>();

    public static CardLocalVO GetCardLocalVO() => GetCommonModel().CardLocal;

    public static Country_Common GetCountry() => GetCommonModel().Country;

    public static string GetCurrency() => GetCardLocalVO().currency;

    public static bool IsDollarCountry => GetCurrency() == "USD";

    public static int ToLocalValue(int dollars, bool roundOff)
    {
        var value = (int)(GetCardLocalVO().Value * dollars);
        return roundOff ? RoundTwoDigits(value) : value;
    }

    public static double ToLocalValue(double dollars) => GetCardLocalVO().Value * dollars;

    /// <summary>Keeps the first digit, rounded by the second: 1550 is 2000.</summary>
    public static int RoundTwoDigits(int value)
    {
        var unit = 1;
        while (value / unit >= 10)
            unit *= 10;
        return unit == 1 ? value : (value / unit + (value / (unit / 10) % 10 > 4 ? 1 : 0)) * unit;
    }

    public static string FormatNumber(double value, int decimals, int maxDigits)
    {
        var digits = NumberFormatUtil.GetDigitCount(value);
        var thousands = digits > maxDigits ? NumberFormatUtil.Thousands(digits - maxDigits) : 0;
        var text = (value / Math.Pow(1000, thousands)).ToString("N" + decimals, CultureInfo.InvariantCulture);
        if (GetCountry() == Country_Common.Indonesia)
            text = string.Concat(text.Select(static sign => sign switch { ',' => '.', '.' => ',', _ => sign }));
        return text + NumberFormatUtil.Suffix(thousands);
    }

    public static string FormatLocalAmount(double localValue) => GetCurrency() + " " + FormatNumber(localValue, 2, 9);

    /// <summary>The dollars that make just what the player reads, so that amounts add up as they are shown.</summary>
    public static double RoundToShown(double dollars) => ToShownValue(dollars) / GetCardLocalVO().Value;

    /// <summary>Whoever reads the price on the balance has enough.</summary>
    public static bool HasCash(double price) => ToShownValue(Player.Cash) >= ToShownValue(price);

    public static string GetLocalMoneyText(double dollars, bool roundOff) =>
        FormatLocalAmount(roundOff ? RoundTwoDigits((int)ToShownValue(dollars)) : ToShownValue(dollars));

    /// <summary>A prize in the player's own money; in dollar countries as "$" and its number.</summary>
    public static string GetPrizeText(double dollars) =>
        IsDollarCountry ? "$" + dollars.ToString(CultureInfo.InvariantCulture) : GetLocalMoneyText(dollars, roundOff: false);

    /// <summary>The player's cash.</summary>
    public static string GetLocalMoneyText() => GetLocalMoneyText(Player.Cash, roundOff: false);

    /// <summary>The amount that the player reads: whole units of a currency in which a cent is worth more than one.</summary>
    private static double ToShownValue(double dollars) =>
        Math.Round(ToLocalValue(dollars), GetCardLocalVO().Value >= CentsInDollar ? 0 : 2, MidpointRounding.AwayFromZero);

    public static string MaskEmail(string? account)
    {
        var parts = (account ?? "").Split('@');
        return parts.Length < 2 ? parts[0] : parts[0][..Math.Min(4, parts[0].Length)] + "***@" + parts[1];
    }

    public static string ColorText(bool isReached, string text) => $"[color={(isReached ? "#53ff3b" : "#ff2e2e")}]{text}[/color]";

    /// <summary>Hours may exceed a day: "25:00:00".</summary>
    public static string FormatTime(long seconds) => TimeMgr.FormatHms(seconds);

    /// <summary>The time by which cards wait; a build for developers takes the device's, so that it can be moved.</summary>
    public static long GetNowSeconds() =>
        AppConst.Instance.BuildType == AppBuildType.Debug ? TimeMgr.Instance.GetLocalTimestamp() : TimeMgr.Instance.GetServerTimestamp();
}
