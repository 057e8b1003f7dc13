using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.Text;

namespace Quillmoor.Protocol;

/// <summary>zlib streams, as bytes and as Base64 texts.</summary>
public static class ZipUtil
{
    private const int MaxSize = 64 * 1024 * 1024;
    private const int TrailerSize = sizeof(uint);

    [return: NotNullIfNotNull(nameof(data))]
    public static byte[]? Compress(byte[]? data, int level)
    {
        if (data == null)
            return null;
        // The runtime writes nothing at all for nothing.
        if (data.Length == 0)
            return [0x78, 0x9C, 3, 0, 0, 0, 0, 1];

        using var target = new MemoryStream();
        using (var zlib = new ZLibStream(target, new ZLibCompressionOptions { CompressionLevel = level }))
            zlib.Write(data);
        return target.ToArray();
    }

    /// <summary>Fails with <see cref="InvalidDataException"/> when the stream is damaged or cut short.</summary>
    [return: NotNullIfNotNull(nameof(data))]
    public static byte[]? Decompress(byte[]? data)
    {
        if (data == null)
            return null;

        using var target = new MemoryStream();
        using (var zlib = new ZLibStream(new MemoryStream(data), CompressionMode.Decompress))
            CopyStream(zlib, target, MaxSize);
        var unpacked = target.ToArray();
        // The runtime takes a stream that ends early for a whole one.
        if (data.Length < TrailerSize || BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(^TrailerSize..)) != Adler32(unpacked))
            throw new InvalidDataException("The zlib stream is cut short.");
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
            limit -= count;
            if (limit < 0)
                throw new InvalidDataException("The stream unpacks to too much.");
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
            low = (low + value) % Base;
            high = (high + low) % Base;
        }
        return (high << 16) | low;
    }
}
