using System.Buffers.Binary;
using K4os.Compression.LZ4;

namespace Quillmoor.Protocol;

/// <summary>Compresses data with LZ4.</summary>
public static class LZ4Util
{
    /// <summary>The maximum uncompressed size of a frame.</summary>
    public const int MaxSize = 1024 * 1024;

    /// <summary>The maximum uncompressed size of any other data.</summary>
    private const int MaxTotalSize = 64 * MaxSize;

    /// <summary>Compresses the input. Leaves <paramref name="offset"/> bytes at the start of the output free. Returns the compressed length.</summary>
    public static int CompressPartial(ReadOnlySpan<byte> input, int offset, out byte[] output)
    {
        output = new byte[offset + LZ4Codec.MaximumOutputSize(input.Length)];
        return LZ4Codec.Encode(input, output.AsSpan(offset), LZ4Level.L03_HC);
    }

    /// <summary>Decompresses a block. Returns its size, -101 if the size exceeds <see cref="MaxSize"/>, or -1 if the block does not have this size.</summary>
    public static int DecompressPartial(ReadOnlySpan<byte> block, int size, out byte[] output)
    {
        output = [];
        return size > MaxSize ? -101 : Unpack(block, size, out output);
    }

    /// <summary>Compresses the input and appends its uncompressed length.</summary>
    public static byte[] Compress(ReadOnlySpan<byte> input)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(input.Length, MaxTotalSize);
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
        return packed.Length == sizeof(int) ? size == 0 : size <= MaxTotalSize && Unpack(packed[..^sizeof(int)], size, out output) > 0;
    }

    private static int Unpack(ReadOnlySpan<byte> block, int size, out byte[] output)
    {
        output = [];
        // LZ4 compresses to 1/255 at best. Larger sizes are wrong and must not allocate memory.
        if (size <= 0 || size > block.Length * 255L)
            return -1;

        output = new byte[size];
        return LZ4Codec.Decode(block, output) == size ? size : -1;
    }
}
