using System.Buffers.Binary;
using K4os.Compression.LZ4;

namespace Quillmoor.Protocol;

/// <summary>LZ4 blocks: within frames of at most one mebibyte unpacked, by themselves of 64.</summary>
public static class LZ4Util
{
    public const int MaxSize = 1024 * 1024;
    private const int MaxWhole = 64 * MaxSize;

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
        return size > MaxSize ? -101 : Unpack(block, size, out output);
    }

    /// <summary>A packed block with the unpacked length behind it.</summary>
    public static byte[] Compress(ReadOnlySpan<byte> input)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(input.Length, MaxWhole);
        byte[] output = [];
        var length = input.Length == 0 ? 0 : CompressPartial(input, 0, out output);
        Array.Resize(ref output, length + sizeof(int));
        BinaryPrimitives.WriteInt32LittleEndian(output.AsSpan(length), input.Length);
        return output;
    }

    public static bool Decompress(ReadOnlySpan<byte> packed, out byte[] output)
    {
        output = [];
        if (packed.Length < sizeof(int))
            return false;
        var size = BinaryPrimitives.ReadInt32LittleEndian(packed[^sizeof(int)..]);
        return packed.Length == sizeof(int) ? size == 0 : size <= MaxWhole && Unpack(packed[..^sizeof(int)], size, out output) > 0;
    }

    private static int Unpack(ReadOnlySpan<byte> block, int size, out byte[] output)
    {
        output = [];
        // No block unpacks to more than 255 times its size, so a false size costs no memory.
        if (size <= 0 || size > block.Length * 255L)
            return -1;

        output = new byte[size];
        return LZ4Codec.Decode(block, output) == size ? size : -1;
    }
}
