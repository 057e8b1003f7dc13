using System.Numerics;
using System.Text;

namespace Quillmoor.Tests;

public sealed class ByteTests
{
    // The private key that belongs to the key of `RsaDecodeUtil`.
    private const string PrivateExponent =
        "gesVIumXKDd2NZhQ/tywGdNtIuW+icmNdQ9392R/i7JZGiPbzwUqnPH4qGa4ZDRCnBKg67Obx2EddvEn8HBwKN8cfLCF7D4dRbpa"
        + "Evx670yoYibhvEfcTkIWGI/7QepMHD/TB+KpANeGBIxyEyqBT2SBEeQkilUp86niqP46s2E=";
    private const string Modulus =
        "5ibJQcrF4PnEphgOuEJ6kWkZNhWyXq2WEzrRpl0JeYFGe2pSvWc1A4a4SskVJYRclwcH0Ja9DqfP8uz/TFz6tX2emfQcLth4d9g7"
        + "snkGLa0V3FbDQN+8i2hmxYjgdNfs60gORtDyetBZNuaD5x2VYvvAwbbJlwBszj7L7yJiOx0=";

    [Fact]
    public void Values_are_read_in_the_order_in_which_they_were_written()
    {
        using var stream = new ByteStream();
        stream.WriteInt32(1);
        stream.WriteUInt16(258);
        stream.WriteString("abc");
        stream.WriteBool(true);
        Assert.Equal("01 00 00 00 02 01 03 00 61 62 63 01", ByteUtil.ToHex(stream.ToArray()));
        stream.WriteInt16(-2);
        stream.WriteUInt32(uint.MaxValue);
        stream.WriteInt64(long.MinValue);
        stream.WriteUInt64(ulong.MaxValue);
        stream.WriteFloat(0.1f);
        stream.WriteDouble(-1e300);
        stream.WriteBytes([2], [5, 0]);
        stream.Position = 0;
        Assert.Equal((1, 258, "abc", true), (stream.ReadInt32(), stream.ReadUInt16(), stream.ReadString(), stream.ReadBool()));
        Assert.Equal((-2, uint.MaxValue), (stream.ReadInt16(), stream.ReadUInt32()));
        Assert.Equal((long.MinValue, ulong.MaxValue), (stream.ReadInt64(), stream.ReadUInt64()));
        Assert.Equal((0.1f, -1e300), (stream.ReadFloat(), stream.ReadDouble()));
        Assert.False(stream.ReadBool());
        Assert.Equal(5, stream.ReadInt32());
        Assert.Equal((0, ""), (stream.ReadInt64(), stream.ReadString()));
    }

    [Fact]
    public void A_text_longer_than_65535_bytes_is_rejected()
    {
        using var stream = new ByteStream();
        stream.WriteString(new string('x', ushort.MaxValue));
        var length = stream.Length;
        Assert.Equal("String out of range", Assert.Throws<InvalidCastException>(() => stream.WriteString(new string('x', 65536))).Message);
        Assert.Equal(length, stream.Length);
    }

    [Fact]
    public void Bytes_are_converted_to_text_and_back()
    {
        byte[] bytes = [.. Enumerable.Range(0, 13).Select(static i => (byte)i)];
        Assert.Equal(bytes, ByteUtil.FromHex(ByteUtil.ToHex(bytes)));
        var mixed = XorUtil.Xor([.. bytes]);
        Assert.Equal(mixed[0] ^ 0, mixed[12] ^ 12);
        Assert.Equal(bytes, XorUtil.Xor(mixed));
        Assert.Equal([1, 2, 3], ByteUtil.Concat([1, 2], [3, 4], 1));
    }

    [Fact]
    public void Only_the_private_key_decrypts_a_message()
    {
        var (privateKey, publicKey) = RsaUtil.CreateKeys();
        var message = RsaUtil.Encrypt([1, 2, 3], publicKey);
        Assert.Equal([1, 2, 3], RsaUtil.Decrypt(message, privateKey));
        Assert.ThrowsAny<Exception>(() => RsaUtil.Decrypt(message, publicKey));
    }

    [Theory]
    [InlineData(256, false, "abcd")]
    [InlineData(300, false, "abcd")]
    [InlineData(256, true, "bc")]
    [InlineData(128, false, "ab")]
    [InlineData(100, false, "")]
    public void Blocks_encrypted_with_the_private_key_are_decoded(int length, bool trimEnds, string text)
    {
        byte[] data = [.. Encipher("ab"), .. Encipher("cd"), .. new byte[100]];
        Assert.Equal(text, RsaDecodeUtil.Decode(data[..length], trimEnds));
    }

    [Fact]
    public void Numbers_of_one_type_are_boxed_in_the_same_object()
    {
        using var host = TestHost.Create();
        host.Advance(0.1);
        var box = BoxUtil.Box(1);
        Assert.Same(box, BoxUtil.Box(2));
        Assert.Equal(2, box);
        Assert.Equal((float)GameRun.Current.Clock.Delta, Assert.Single(ReflectArgs.GetArgs()));
        BoxUtil.Box(5f);
        Assert.NotEqual(5f, Assert.Single(ReflectArgs.GetArgs()));
        Assert.Same(ReflectArgs.GetArgs(), ReflectArgs.GetArgs());
    }

    [Theory]
    [InlineData(TextureFormat.Dxt1, 256, 128, 131072, 0)]
    [InlineData(TextureFormat.Astc4, 256, 128, 262144, 0)]
    [InlineData(TextureFormat.Dxt1, 128, 64, 131072, 98304)]
    [InlineData(TextureFormat.Pvrtc4, 256, 128, 131072, 0)]
    [InlineData(TextureFormat.Pvrtc2Alpha, 256, 128, 65536, 0)]
    [InlineData(TextureFormat.Rgba32, 256, 128, null, 0)]
    public void Two_textures_are_merged(TextureFormat format, int width, int smaller, int? bytes, int empty)
    {
        using var host = TestHost.Create();
        var (first, second) = (new CompressedTexture(format, width, Filled(1)), new CompressedTexture(format, smaller, Filled(2)));
        var merged = TiledTextureMerge.Merge(first, second) ?? TwiddledTextureMerge.Merge(first, second);
        Assert.Equal(bytes, merged?.Bytes.Length);
        if (merged == null)
            return;
        Assert.Equal((format, 512), (merged.Format, merged.Width));
        Assert.Equal(empty, merged.Bytes.Count(static value => value == 0));
        Assert.Equal(3 * (merged.Bytes.Length - empty) / 4, merged.Bytes.Count(static value => value == 1));
    }

    private static byte[] Filled(byte value) => [.. Enumerable.Repeat(value, 65536)];

    private static byte[] Encipher(string text)
    {
        var (exponent, modulus) = (Number(Convert.FromBase64String(PrivateExponent)), Number(Convert.FromBase64String(Modulus)));
        var number = BigInteger.ModPow(Number(Encoding.UTF8.GetBytes(text)), exponent, modulus);
        var bytes = number.ToByteArray(isUnsigned: true, isBigEndian: true);
        return [.. new byte[128 - bytes.Length], .. bytes];
    }

    private static BigInteger Number(byte[] bytes) => new(bytes, isUnsigned: true, isBigEndian: true);
}
