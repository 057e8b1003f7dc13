using System.Security.Cryptography;
using System.Text;

namespace Quillmoor.Protocol;

/// <summary>AES-128-CBC with zero padding. The keys are public, so it only makes texts unreadable at first sight.</summary>
public static class AesUtil
{
    public const int BlockSize = 16;

    public static byte[] Encrypt(string text, CipherKeys? keys = null)
    {
        keys ??= CipherKeys.Default;
        return Encrypt(text, keys.AesKey, keys.AesIv);
    }

    public static byte[] Encrypt(string text, string key, string iv)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var cipher = new byte[PaddedLength(plain.Length)];
        Encrypt(plain, cipher, key, iv);
        return cipher;
    }

    /// <summary>Encrypts into <paramref name="cipher"/>, whose length must be <see cref="PaddedLength"/>.</summary>
    public static void Encrypt(ReadOnlySpan<byte> plain, Span<byte> cipher, string key, string iv)
    {
        using var aes = Create(key);
        aes.EncryptCbc(plain, Encoding.UTF8.GetBytes(iv), cipher, PaddingMode.Zeros);
    }

    public static string Decrypt(ReadOnlySpan<byte> cipher, CipherKeys? keys = null)
    {
        keys ??= CipherKeys.Default;
        return Decrypt(cipher, keys.AesKey, keys.AesIv);
    }

    public static string Decrypt(ReadOnlySpan<byte> cipher, string key, string iv) =>
        Encoding.UTF8.GetString(DecryptBytes(cipher, key, iv).Span);

    /// <summary>Decrypts and removes the padding. A text that starts with a zero byte is returned with its padding.</summary>
    public static ReadOnlyMemory<byte> DecryptBytes(ReadOnlySpan<byte> cipher, string key, string iv)
    {
        using var aes = Create(key);
        var plain = aes.DecryptCbc(cipher, Encoding.UTF8.GetBytes(iv), PaddingMode.Zeros);
        var end = plain.AsSpan().IndexOf((byte)0);
        return end > 0 ? plain.AsMemory(0, end) : plain;
    }

    public static int PaddedLength(int length) => (length + BlockSize - 1) / BlockSize * BlockSize;

    private static Aes Create(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}
