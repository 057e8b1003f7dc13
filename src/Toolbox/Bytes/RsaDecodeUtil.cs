using System.Text;

namespace Quillmoor;

/// <summary>Decodes texts that were encrypted with a certain private key, in blocks of 128 bytes.</summary>
public static class RsaDecodeUtil
{
    private const int BlockSize = 128;

    // An 8-byte header, a magic number, the length in bits, the exponent and the modulus. All numbers are little-endian.
    private static readonly byte[] KeyBlob = Convert.FromBase64String(
        "BgIAAACkAABSU0ExAAQAAAEAAQAdO2Ii78s+zmwAl8m2wcD7YpUd54PmNlnQevLQRg5I6+zXdOCIxWZoi7zfQMNW3BWtLQZ5sjvY"
        + "d3jYLhz0mZ59tfpcTP/s8s+nDr2W0AcHl1yEJRXJSriGAzVnvVJqe0aBeQldptE6E5atXrIVNhlpkXpCuA4YpsT54MXKQckm5g==");

    private static readonly BigInteger Exponent = new(KeyBlob.AsSpan(16, 3), isUnsigned: true);
    private static readonly BigInteger Modulus = new(KeyBlob.AsSpan(20, BlockSize), isUnsigned: true);

    /// <summary>Decodes all complete blocks. With `trimEnds`, removes the first and the last character of the text.</summary>
    public static string Decode(byte[] data, bool trimEnds)
    {
        var text = string.Concat(data.Chunk(BlockSize).Where(static block => block.Length == BlockSize).Select(DecodeBlock));
        return trimEnds ? text[1..^1] : text;
    }

    /// <summary>Converts UTF-8 bytes to a text and ignores leading zeros.</summary>
    public static string BytesToText(ReadOnlySpan<byte> bytes) => Encoding.UTF8.GetString(bytes.TrimStart((byte)0));

    private static string DecodeBlock(byte[] block)
    {
        var number = new BigInteger(block, isUnsigned: true, isBigEndian: true);
        return BytesToText(BigInteger.ModPow(number, Exponent, Modulus).ToByteArray(isUnsigned: true, isBigEndian: true));
    }
}
