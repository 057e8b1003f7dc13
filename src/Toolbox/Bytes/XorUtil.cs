namespace Quillmoor;

/// <summary>Makes bytes unreadable at a glance, and readable again the second time. It protects nothing.</summary>
public static class XorUtil
{
    private static ReadOnlySpan<byte> Key => "reed & heron"u8;

    /// <summary>Changes the bytes in place.</summary>
    public static byte[] Xor(byte[] bytes)
    {
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] ^= Key[i % Key.Length];
        return bytes;
    }

    public static string XorToText(byte[] bytes) => ByteUtil.ToText(Xor(bytes));
}
