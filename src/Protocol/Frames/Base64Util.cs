using System.Text;

namespace Quillmoor.Protocol;

public static class Base64Util
{
    public static string EncodeText(string text) => EncodeText(Encoding.UTF8, text);

    public static string EncodeText(Encoding encoding, string text) => Encode(encoding.GetBytes(text));

    public static string DecodeText(Encoding encoding, string text) => encoding.GetString(Decode(text));

    public static string Encode(byte[] bytes) => Convert.ToBase64String(bytes);

    public static byte[] Decode(string text) => Convert.FromBase64String(text);
}
