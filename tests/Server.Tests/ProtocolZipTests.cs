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
    public void A_text_comes_back_at_every_level(int level)
    {
        Assert.Equal(LongText, ZipUtil.DecompressString(ZipUtil.CompressString(LongText, level)));
        Assert.Equal("", ZipUtil.DecompressString(ZipUtil.CompressString("", level)));
    }

    [Fact]
    public void A_stream_that_is_cut_short_or_damaged_is_refused()
    {
        var packed = Base64Util.Decode(ZipUtil.CompressString(LongText, 6));

        Assert.Throws<InvalidDataException>(() => ZipUtil.Decompress(packed[..^9]));
        Assert.Throws<InvalidDataException>(() => ZipUtil.Decompress([.. packed[..^1], (byte)~packed[^1]]));
    }

    [Fact]
    public void Nothing_stays_nothing()
    {
        Assert.Null(ZipUtil.Compress(null, 6));
        Assert.Null(ZipUtil.Decompress(null));
    }

    [Fact]
    public void A_packed_block_carries_its_length_and_a_false_one_is_refused()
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
    public void Bytes_of_any_length_come_back_from_their_block(int length)
    {
        Assert.True(LZ4Util.Decompress(LZ4Util.Compress(new byte[length]), out var output));
        Assert.Equal(length, output.Length);
    }
}
