using System.Text.RegularExpressions;

namespace Quillmoor;

/// <summary>Formats and reads phone numbers.</summary>
internal static partial class PhoneFormat
{
    private const int MinDigits = 5;
    private const int MaxDigits = 15;

    /// <summary>Separators by dialling code: each with the position at which it is inserted during typing.</summary>
    private static readonly Dictionary<string, (int Place, string Sign)[]> Parts = new()
    {
        ["86"] = [(3, " "), (7, " "), (12, " ")],
        ["1"] = [(2, " "), (6, "-"), (10, "-")],
        ["62"] = [(3, " "), (7, "-"), (11, "-")],
        ["55"] = [(3, " "), (6, " "), (11, "-")],
    };

    /// <summary>Returns the first country whose dialling code matches the start of the number.</summary>
    public static CountryPhoneVO? FindCountry(string number)
    {
        var digits = number.Replace("+", "", StringComparison.Ordinal).Trim();
        return CountryPhoneVOModel.Instance.GetVOList().FirstOrDefault(country => digits.StartsWith(country.phoneCode, StringComparison.Ordinal));
    }

    /// <summary>Inserts a separator before the last typed character, if the position has one.</summary>
    public static string Part(string number, string phoneCode)
    {
        var (place, sign) = Parts.GetValueOrDefault(phoneCode, []).FirstOrDefault(part => part.Place == number.Length - 1);
        return sign == null ? number : number.Insert(place, sign);
    }

    /// <summary>Returns the number without separators, or null if it is invalid.</summary>
    public static string? Read(string typed)
    {
        var number = typed.Replace(" ", "", StringComparison.Ordinal).Replace("-", "", StringComparison.Ordinal);
        return Number().IsMatch(number) && number.Count(char.IsAsciiDigit) is >= MinDigits and <= MaxDigits ? number : null;
    }

    [GeneratedRegex(@"^\+*\(?[0-9]{1,4}\)?[./0-9]*\z")]
    private static partial Regex Number();
}
