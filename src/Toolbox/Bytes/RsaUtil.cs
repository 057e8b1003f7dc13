using System.Security.Cryptography;

namespace Quillmoor;

/// <summary>Encrypts and decrypts short messages with RSA. Keys are XML texts.</summary>
public static class RsaUtil
{
    public static (string PrivateKey, string PublicKey) CreateKeys()
    {
        using var rsa = RSA.Create();
        return (rsa.ToXmlString(includePrivateParameters: true), rsa.ToXmlString(includePrivateParameters: false));
    }

    public static byte[] Encrypt(byte[] data, string publicKey)
    {
        using var rsa = Read(publicKey);
        return rsa.Encrypt(data, RSAEncryptionPadding.Pkcs1);
    }

    public static byte[] Decrypt(byte[] data, string privateKey)
    {
        using var rsa = Read(privateKey);
        return rsa.Decrypt(data, RSAEncryptionPadding.Pkcs1);
    }

    private static RSA Read(string key)
    {
        var rsa = RSA.Create();
        rsa.FromXmlString(key);
        return rsa;
    }
}
