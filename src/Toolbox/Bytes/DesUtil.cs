using System.Security.Cryptography;

namespace Quillmoor;

public static class DesUtil
{
    /// <summary>Encrypts with DES-CBC and PKCS#7 padding. DES is insecure. Use it only for systems that support nothing better.</summary>
    public static byte[] Encrypt(byte[] data, byte[] key, byte[] iv)
    {
        using var des = DES.Create();
        des.Key = key;
        return des.EncryptCbc(data, iv);
    }
}
