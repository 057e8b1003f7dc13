using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ProtocolZipTests
{
    private static readonly string LongText = string.Concat(Enumerable.Range(0, 9000).Select(number => $"{number}ä"));

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    [InlineData(9)]
    public void A_text_can_be_decompressed_at_every_level(int level)
    {
        Assert.Equal(LongText, ZipUtil.DecompressString(ZipUtil.CompressString(LongText, level)));
        Assert.Equal("", ZipUtil.DecompressString(ZipUtil.CompressString("", level)));
    }

    [Fact]
    public void An_incomplete_or_damaged_stream_is_rejected()
    {
        var packed = Base64Util.Decode(ZipUtil.CompressString(LongText, 6));

        Assert.Throws<InvalidDataException>(() => ZipUtil.Decompress(packed[..^9]));
        Assert.Throws<InvalidDataException>(() => ZipUtil.Decompress([.. packed[..^1], (byte)~packed[^1]]));
    }

    [Fact]
    public void Null_stays_null()
    {
        Assert.Null(ZipUtil.Compress(null, 6));
        Assert.Null(ZipUtil.Decompress(null));
    }

    [Fact]
    public void A_compressed_block_contains_its_length_and_a_wrong_one_is_rejected()
    {
        var packed = LZ4Util.Compress(System.Text.Encoding.UTF8.GetBytes(LongText));

        Assert.True(LZ4Util.Decompress(packed, out var output));
        Assert.Equal(LongText, System.Text.Encoding.UTF8.GetString(output));
        Assert.False(LZ4Util.Decompress([.. packed[..^4], 255, 255, 255, 127], out _));
        Assert.False(LZ4Util.Decompress([1, 2], out _));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(LZ4Util.MaxSize + 1)]
    public void Blocks_of_any_length_can_be_decompressed(int length)
    {
        Assert.True(LZ4Util.Decompress(LZ4Util.Compress(new byte[length]), out var output));
        Assert.Equal(length, output.Length);
    }
}
