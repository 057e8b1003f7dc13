using System.Buffers;
using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Quillmoor.Protocol;

/// <summary>
/// Encrypts texts, and encodes messages as binary frames. The first byte of a frame is its kind:
/// 0: plain text follows.
/// 1: the uncompressed length and an LZ4 block follow.
/// Any other number: this many random characters and the encrypted text follow.
/// </summary>
public static class JsonEncryptUtil
{
    public const int MaxFrameSize = 8 * 1024 * 1024;

    private const byte PlainKind = 0;
    private const byte LZ4Kind = 1;
    private const int LZ4Header = 1 + sizeof(int);

    public static string EncryptText(string text, CipherKeys? keys = null) => Base64Util.Encode(AesUtil.Encrypt(text, keys));

    public static string DecryptText(string text, CipherKeys? keys = null) => AesUtil.Decrypt(Base64Util.Decode(text), keys);

    /// <summary>Returns the message as JSON in UTF-8.</summary>
    public static ReadOnlyMemory<byte> ToTextFrame(BaseJsonProto message) => Encode([], message);

    public static ReadOnlyMemory<byte> EncodePlainFrame(BaseJsonProto message) => Encode([PlainKind], message);

    public static ReadOnlyMemory<byte> EncodeLZ4Frame(BaseJsonProto message)
    {
        var json = ToTextFrame(message).Span;
        var length = LZ4Util.CompressPartial(json, LZ4Header, out var frame);
        frame[0] = LZ4Kind;
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(1), json.Length);
        return frame.AsMemory(0, LZ4Header + length);
    }

    public static ReadOnlyMemory<byte> EncodeCipherFrame(BaseJsonProto message, CipherKeys? keys = null) =>
        PackCipherFrame(ToTextFrame(message).Span, message.type?.Length ?? 0, keys);

    /// <summary>Encrypts a message. The filler is as long as the message's name and the package's name together.</summary>
    public static ReadOnlyMemory<byte> PackCipherFrame(ReadOnlySpan<byte> json, int nameLength, CipherKeys? keys = null)
    {
        keys ??= CipherKeys.Default;
        var filler = (byte)(nameLength + keys.PackageName.Length);
        var frame = new byte[1 + filler + AesUtil.PaddedLength(json.Length)];
        frame[0] = filler;
        RandomFiller(frame.AsSpan(1, filler));
        AesUtil.Encrypt(json, frame.AsSpan(1 + filler), keys.AesKey, keys.AesIv);
        return frame;
    }

    public static void RandomFiller(Span<byte> target)
    {
        var alphabet = "0123456789abcdefghijklmnopqrstuvwxyz"u8;
        RandomNumberGenerator.Fill(target);
        foreach (ref var character in target)
            character = alphabet[character % alphabet.Length];
    }

    /// <summary>Decodes a binary frame. Returns false and a reason for the log if the frame is invalid.</summary>
    /// <param name="json">The message as JSON in UTF-8. That of a plain frame is not copied.</param>
    public static bool TryDecode(ReadOnlyMemory<byte> frame, out ReadOnlyMemory<byte> json, out string reason, CipherKeys? keys = null)
    {
        json = default;
        reason = "";
        if (frame.Length is 0 or > MaxFrameSize)
            reason = $"a frame of {frame.Length} bytes";
        else if (frame.Span[0] == PlainKind)
            json = frame[1..];
        else if (frame.Span[0] == LZ4Kind)
            reason = DecompressLZ4JsonProto(frame.Span, out json) ? "" : "[JsonEncryptUtil]DecompressLZ4JsonProto Fail!";
        else
            reason = DecodeCipherFrame(frame.Span, out json, keys ?? CipherKeys.Default);

        return reason.Length == 0;
    }

    private static ReadOnlyMemory<byte> Encode(ReadOnlySpan<byte> head, BaseJsonProto message)
    {
        var buffer = new ArrayBufferWriter<byte>(512);
        buffer.Write(head);
        JsonUtil.Write(buffer, message, message.GetType());
        return buffer.WrittenMemory;
    }

    private static bool DecompressLZ4JsonProto(ReadOnlySpan<byte> frame, out ReadOnlyMemory<byte> json)
    {
        json = default;
        if (frame.Length <= LZ4Header)
            return false;

        var length = LZ4Util.DecompressPartial(frame[LZ4Header..], BinaryPrimitives.ReadInt32LittleEndian(frame[1..]), out var output);
        json = output;
        return length > 0;
    }

    private static string DecodeCipherFrame(ReadOnlySpan<byte> frame, out ReadOnlyMemory<byte> json, CipherKeys keys)
    {
        json = default;
        var start = 1 + frame[0];
        if (frame.Length <= start)
            return $"{frame[0]} bytes of filler in a frame of {frame.Length}";
        if ((frame.Length - start) % AesUtil.BlockSize != 0)
            return $"{frame.Length - start} encrypted bytes, which is not a whole number of blocks";

        json = AesUtil.DecryptBytes(frame[start..], keys.AesKey, keys.AesIv);
        return "";
    }
}
