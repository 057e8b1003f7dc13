using System.Text;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ProtocolFrameTests
{
    private const string Heartbeat = """{"id":0,"type":"C2S_heartbeat"}""";

    private static readonly C2S_heartbeat Request = new();

    [Fact]
    public void A_cipher_frame_starts_with_the_length_of_its_filler()
    {
        var frame = JsonEncryptUtil.EncodeCipherFrame(Request).ToArray();

        Assert.Equal(30, frame[0]);
        Assert.Equal(1 + 30 + 32, frame.Length);
        Assert.All(frame[1..31], filler => Assert.True(char.IsAsciiDigit((char)filler) || char.IsAsciiLetterLower((char)filler)));
    }

    public static TheoryData<byte[]> Frames => new(
        JsonEncryptUtil.EncodeCipherFrame(Request).ToArray(),
        JsonEncryptUtil.EncodePlainFrame(Request).ToArray(),
        JsonEncryptUtil.EncodeLZ4Frame(Request).ToArray());

    [Theory]
    [MemberData(nameof(Frames))]
    public void Every_kind_of_frame_can_be_decoded(byte[] frame)
    {
        Assert.True(JsonEncryptUtil.TryDecode(frame, out var json, out _));
        Assert.Equal(Heartbeat, Encoding.UTF8.GetString(json.Span));
    }

    public static TheoryData<byte[]> BadFrames => new(
        [],
        [1],
        [1, 5, 0, 0, 0],
        [1, 0, 0, 0, 0, 0x10, 65],
        [1, 255, 255, 255, 255, 0x10, 65],
        [1, 1, 0, 16, 0, .. new byte[9000]],
        [1, 9, 0, 0, 0, 0x10, 65],
        [7, 1, 2, 3],
        [2, 1, 2],
        [2, 1, 2, .. new byte[17]]);

    [Theory]
    [MemberData(nameof(BadFrames))]
    public void An_invalid_frame_is_rejected_with_a_reason(byte[] frame)
    {
        Assert.False(JsonEncryptUtil.TryDecode(frame, out _, out var reason));
        Assert.NotEmpty(reason);
    }

    [Fact]
    public void A_frame_can_only_be_decoded_with_its_keys()
    {
        var keys = new CipherKeys("0123456789abcdef", "fedcba9876543210", "x.y");
        var frame = JsonEncryptUtil.EncodeCipherFrame(Request, keys);

        Assert.True(JsonEncryptUtil.TryDecode(frame, out var json, out _, keys));
        Assert.Equal(Heartbeat, Encoding.UTF8.GetString(json.Span));
        Assert.True(JsonEncryptUtil.TryDecode(frame, out json, out _));
        Assert.NotEqual(Heartbeat, Encoding.UTF8.GetString(json.Span));
    }

    [Theory]
    [InlineData("abc", 16)]
    [InlineData("exactly 16 chars", 16)]
    [InlineData("seventeen letters", 32)]
    [InlineData("\0begins with NUL", 16)]
    public void An_encrypted_text_can_be_decrypted(string text, int length)
    {
        var cipher = JsonEncryptUtil.EncryptText(text);

        Assert.Equal(length, Base64Util.Decode(cipher).Length);
        Assert.Equal(text, JsonEncryptUtil.DecryptText(cipher));
    }
}
