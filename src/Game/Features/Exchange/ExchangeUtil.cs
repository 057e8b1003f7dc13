namespace Quillmoor;

/// <summary>Formats amounts, times and accounts for the exchange screens. Balances are in dollars. The player sees the country's currency.</summary>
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

    /// <summary>Rounds to one significant digit: 1550 becomes 2000.</summary>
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

    /// <summary>Rounds dollars to the amount that the player reads, so that shown amounts add up.</summary>
    public static double RoundToShown(double dollars) => ToShownValue(dollars) / GetCardLocalVO().Value;

    /// <summary>Returns true if the shown balance covers the shown price.</summary>
    public static bool HasCash(double price) => ToShownValue(Player.Cash) >= ToShownValue(price);

    public static string GetLocalMoneyText(double dollars, bool roundOff) =>
        FormatLocalAmount(roundOff ? RoundTwoDigits((int)ToShownValue(dollars)) : ToShownValue(dollars));

    /// <summary>Returns the text of a prize in the country's currency. In dollar countries it is "$" and the number.</summary>
    public static string GetPrizeText(double dollars) =>
        IsDollarCountry ? "$" + dollars.ToString(CultureInfo.InvariantCulture) : GetLocalMoneyText(dollars, roundOff: false);

    /// <summary>Returns the text of the cash balance.</summary>
    public static string GetLocalMoneyText() => GetLocalMoneyText(Player.Cash, roundOff: false);

    /// <summary>
    /// Returns the amount that the player reads. It has no decimals if a cent is worth at least one unit of the currency. The conversion to decimal
    /// removes the errors of a sum, which could otherwise change the last digit.
    /// </summary>
    private static double ToShownValue(double dollars) =>
        (double)Math.Round((decimal)ToLocalValue(dollars), GetCardLocalVO().Value >= CentsInDollar ? 0 : 2, MidpointRounding.AwayFromZero);

    public static string MaskEmail(string? account)
    {
        var parts = (account ?? "").Split('@');
        return parts.Length < 2 ? parts[0] : parts[0][..Math.Min(4, parts[0].Length)] + "***@" + parts[1];
    }

    public static string ColorText(bool isReached, string text) => $"[color={(isReached ? "#53ff3b" : "#ff2e2e")}]{text}[/color]";

    /// <summary>Formats a time such as "25:00:00". The hours can exceed 24.</summary>
    public static string FormatTime(long seconds) => TimeMgr.FormatHms(seconds);

    /// <summary>Returns the time for the stages of cards. A debug build uses the system clock, so that a developer can change it.</summary>
    public static long GetNowSeconds() =>
        AppConst.Instance.BuildType == AppBuildType.Debug ? TimeMgr.Instance.GetLocalTimestamp() : TimeMgr.Instance.GetServerTimestamp();
}
