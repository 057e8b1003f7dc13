using System.Text.RegularExpressions;

namespace Quillmoor;

/// <summary>Keeps out of the log what players type about themselves, and what a login asks for.</summary>
internal static partial class PrivateTexts
{
    private const string Hidden = "***";

    public static string Mask(string text) => Address().Replace(Member().Replace(text, "$1" + Hidden), Hidden);

    /// <summary>A member of a JSON text, which may stand inside another one, or uid and aid as they are stored.</summary>
    [GeneratedRegex("""("(?:redeem_email|email|mobile|phone_number|account_old|ktp|uid|aid|umid|firebase_token)\\*"\s*:\s*\\*"|(?:_localUid|_newAidTest)\n)[^"\\]+""")]
    private static partial Regex Member();

    [GeneratedRegex("""[\w.+-]+@[\w-]+(?:\.[\w-]+)+""")]
    private static partial Regex Address();
}
