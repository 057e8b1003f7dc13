using System.Text.RegularExpressions;

namespace Quillmoor;

/// <summary>Removes personal data and login keys from log lines.</summary>
internal static partial class PrivateTexts
{
    private const string Hidden = "***";

    public static string Mask(string text) => Address().Replace(Member().Replace(text, "$1" + Hidden), Hidden);

    /// <summary>Matches a private member in JSON, including JSON inside a JSON string, or a uid or aid in the stored settings.</summary>
    [GeneratedRegex("""("(?:redeem_email|email|mobile|phone_number|account_old|ktp|uid|aid|umid|firebase_token)\\*"\s*:\s*\\*"|(?:_localUid|_newAidTest)\n)[^"\\]+""")]
    private static partial Regex Member();

    [GeneratedRegex("""[\w.+-]+@[\w-]+(?:\.[\w-]+)+""")]
    private static partial Regex Address();
}
