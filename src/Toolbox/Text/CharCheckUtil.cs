namespace Quillmoor;

public static class CharCheckUtil
{
    /// <summary>Returns true if the text contains characters other than ASCII letters and digits.</summary>
    public static bool HasOtherChars(string text) => !text.All(char.IsAsciiLetterOrDigit);
}
