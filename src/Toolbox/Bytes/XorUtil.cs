namespace Quillmoor;

/// <summary>Obfuscates bytes. A second call restores them. This is not encryption.</summary>
public static class XorUtil
{
    private static ReadOnlySpan<byte> Key => "reed & heron"u8;

    /// <summary>Changes the array itself.</summary>
    public static byte[] Xor(byte[] bytes)
    {
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] ^= Key[i % Key.Length];
        return bytes;
    }

    public static string XorToText(byte[] bytes) => ByteUtil.ToText(Xor(bytes));
}
