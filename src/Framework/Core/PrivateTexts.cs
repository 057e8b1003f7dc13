using System.Text.RegularExpressions;

namespace Quillmoor;

/// <summary>Keeps what players type about themselves out of the log.</summary>
internal static partial class PrivateTexts
{
    private const string Hidden = "***";

    public static string Mask(string text) => Address().Replace(Member().Replace(text, "$1" + Hidden), Hidden);

    /// <summary>A member of a JSON text, which may stand inside another one.</summary>
    [GeneratedRegex("""("(?:redeem_email|email|mobile|phone_number|account_old|ktp)\\*"\s*:\s*\\*")[^"\\]+""")]
    private static partial Regex Member();

    [GeneratedRegex("""[\w.+-]+@[\w-]+(?:\.[\w-]+)+""")]
    private static partial Regex Address();
}
