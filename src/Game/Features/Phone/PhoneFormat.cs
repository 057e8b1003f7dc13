using System.Text.RegularExpressions;

namespace Quillmoor;

/// <summary>How phone numbers are typed and read.</summary>
internal static partial class PhoneFormat
{
    private const int FewestDigits = 5;
    private const int MostDigits = 15;

    /// <summary>By dialling code: the places at which a number is parted while it is typed, with the sign that stands there.</summary>
    private static readonly Dictionary<string, (int Place, string Sign)[]> Parts = new()
    {
        ["86"] = [(3, " "), (7, " "), (12, " ")],
        ["1"] = [(2, " "), (6, "-"), (10, "-")],
        ["62"] = [(3, " "), (7, "-"), (11, "-")],
        ["55"] = [(3, " "), (6, " "), (11, "-")],
    };

    /// <summary>The first country with the dialling code that the number begins with.</summary>
    public static CountryPhoneVO? FindCountry(string number)
    {
        var digits = number.Replace("+", "", StringComparison.Ordinal).Trim();
        return CountryPhoneVOModel.Instance.GetVOList().FirstOrDefault(country => digits.StartsWith(country.phoneCode, StringComparison.Ordinal));
    }

    /// <summary>Parts the number before the sign that was typed last.</summary>
    public static string Part(string number, string phoneCode)
    {
        var (place, sign) = Parts.GetValueOrDefault(phoneCode, []).FirstOrDefault(part => part.Place == number.Length - 1);
        return sign == null ? number : number.Insert(place, sign);
    }

    /// <summary>The number as the server takes it, or null when it is none.</summary>
    public static string? Read(string typed)
    {
        var number = typed.Replace(" ", "", StringComparison.Ordinal).Replace("-", "", StringComparison.Ordinal);
        return Number().IsMatch(number) && number.Count(char.IsAsciiDigit) is >= FewestDigits and <= MostDigits ? number : null;
    }

    [GeneratedRegex(@"^\+*\(?[0-9]{1,4}\)?[./0-9]*\z")]
    private static partial Regex Number();
}
