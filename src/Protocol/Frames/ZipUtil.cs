/*
 * Packs byte arrays and texts as zlib streams and unpacks them again, refusing to unpack more than
 * 64 MiB. The text methods wrap the byte methods: text becomes UTF-8, then a zlib stream, then
 * text from Base64Util, and the way back runs in reverse. Decompress pipes its input through the
 * bounded CopyStream, then compares its own checksum of the result with the last four input bytes.
 * No state is kept between calls.
 */
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.Text;

namespace Quillmoor.Protocol;

/// <summary>Compresses data with zlib.</summary>
public static class ZipUtil
{
    private const int MaxSize = 64 * 1024 * 1024;
    private const int TrailerSize = sizeof(uint);

    [return: NotNullIfNotNull(nameof(data))]
    public static byte[]? Compress(byte[]? data, int level)
    {
        if (data == null)
            return null;
        // `ZLibStream` writes nothing if there is no input.
        if (data.Length == 0)
            return [0x78, 0x9C, 3, 0, 0, 0, 0, 1];

        using var target = new MemoryStream();
        // The inner block must end before ToArray, because disposing the ZLibStream writes the
        // last compressed data and the checksum. ToArray still works on the closed MemoryStream.
        using (var zlib = new ZLibStream(target, new ZLibCompressionOptions { CompressionLevel = level }))
            zlib.Write(data);
        return target.ToArray();
    }

    /// <exception cref="InvalidDataException">The stream is damaged or incomplete.</exception>
    [return: NotNullIfNotNull(nameof(data))]
    public static byte[]? Decompress(byte[]? data)
    {
        if (data == null)
            return null;

        using var target = new MemoryStream();
        using (var zlib = new ZLibStream(new MemoryStream(data), CompressionMode.Decompress))
            CopyStream(zlib, target, MaxSize);
        var unpacked = target.ToArray();
        // `ZLibStream` does not notice if the end of the stream is missing.
        if (data.Length < TrailerSize || BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(^TrailerSize..)) != Adler32(unpacked))
            throw new InvalidDataException("The zlib stream is incomplete.");
        return unpacked;
    }

    public static string CompressString(string text, int level) => Base64Util.Encode(Compress(Encoding.UTF8.GetBytes(text), level));

    public static string DecompressString(string text) => BytesToString(Decompress(Base64Util.Decode(text)));

    public static string BytesToString(byte[] bytes) => Encoding.UTF8.GetString(bytes);

    public static void CopyStream(Stream source, Stream target) => CopyStream(source, target, long.MaxValue);

    private static void CopyStream(Stream source, Stream target, long limit)
    {
        var buffer = new byte[10000];
        for (int count; (count = source.Read(buffer)) > 0;)
        {
            // Subtracted before the write, so the target never holds more than the limit. Exactly
            // 64 MiB passes with 0 left; one byte more throws.
            limit -= count;
            if (limit < 0)
                throw new InvalidDataException("The uncompressed data is too large.");
            target.Write(buffer, 0, count);
        }
        target.Flush();
    }

    private static uint Adler32(ReadOnlySpan<byte> data)
    {
        const uint Base = 65521;
        uint low = 1, high = 0;
        foreach (var value in data)
        {
            // Reducing both sums at each step keeps them below 65521, so each fits in 16 bits. A
            // single byte 97 gives 98 and 98, thus 0x00620062; no bytes give 1.
            low = (low + value) % Base;
            high = (high + low) % Base;
        }
        return (high << 16) | low;
    }
}
