using System.Text;

namespace Quillmoor;

public static class ByteUtil
{
    public static byte[] Concat(byte[] a, byte[] b) => [.. a, .. b];

    /// <summary>Joins `a` and the first `count` bytes of `b`.</summary>
    public static byte[] Concat(byte[] a, byte[] b, int count) => [.. a, .. b.AsSpan(0, count)];

    public static byte[] ToBytes(string text) => Encoding.UTF8.GetBytes(text);

    public static string ToText(byte[] bytes) => Encoding.UTF8.GetString(bytes);

    /// <summary>Formats bytes as "0A FF".</summary>
    public static string ToHex(byte[]? bytes) => BitConverter.ToString(bytes ?? []).Replace('-', ' ');

    public static byte[] FromHex(string text) => [.. text
        .Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(static part => byte.Parse(part, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture))];
}
