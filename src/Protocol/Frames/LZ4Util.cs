using System.Buffers.Binary;
using K4os.Compression.LZ4;

namespace Quillmoor.Protocol;

/// <summary>LZ4 blocks of at most one mebibyte unpacked.</summary>
public static class LZ4Util
{
    public const int MaxSize = 1024 * 1024;

    /// <summary>Packs the input and leaves room for a header before it. Answers the packed length.</summary>
    public static int CompressPartial(ReadOnlySpan<byte> input, int offset, out byte[] output)
    {
        output = new byte[offset + LZ4Codec.MaximumOutputSize(input.Length)];
        return LZ4Codec.Encode(input, output.AsSpan(offset), LZ4Level.L03_HC);
    }

    /// <summary>Unpacks a block of known size. Answers the size, -101 when it is over the limit, or -1 when the block does not fit it.</summary>
    public static int DecompressPartial(ReadOnlySpan<byte> block, int size, out byte[] output)
    {
        output = [];
        if (size > MaxSize)
            return -101;
        // No block unpacks to more than 255 times its size, so a false size costs no memory.
        if (size <= 0 || size > block.Length * 255L)
            return -1;

        output = new byte[size];
        return LZ4Codec.Decode(block, output) == size ? size : -1;
    }

    /// <summary>A packed block with the unpacked length behind it.</summary>
    public static byte[] Compress(ReadOnlySpan<byte> input)
    {
        var length = CompressPartial(input, 0, out var output);
        Array.Resize(ref output, length + sizeof(int));
        BinaryPrimitives.WriteInt32LittleEndian(output.AsSpan(length), input.Length);
        return output;
    }

    public static bool Decompress(ReadOnlySpan<byte> packed, out byte[] output)
    {
        output = [];
        return packed.Length >= sizeof(int)
            && DecompressPartial(packed[..^sizeof(int)], BinaryPrimitives.ReadInt32LittleEndian(packed[^sizeof(int)..]), out output) > 0;
    }
}
