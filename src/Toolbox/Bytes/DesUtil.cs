using System.Security.Cryptography;

namespace Quillmoor;

public static class DesUtil
{
    /// <summary>DES-CBC with PKCS#7 padding, for peers that know nothing better.</summary>
    public static byte[] Encrypt(byte[] data, byte[] key, byte[] iv)
    {
        using var des = DES.Create();
        des.Key = key;
        return des.EncryptCbc(data, iv);
    }
}
