namespace Quillmoor;

public static class CharCheckUtil
{
    /// <summary>Whether there is anything but the digits and the letters A to Z.</summary>
    public static bool HasOtherChars(string text) => !text.All(char.IsAsciiLetterOrDigit);
}
