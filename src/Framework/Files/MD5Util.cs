using System.Security.Cryptography;
using System.Text;

namespace Quillmoor;

/// <summary>Returns MD5 hashes as 32 uppercase hexadecimal digits. Use them to compare files, not for security.</summary>
public static class MD5Util
{
    public static string GetFileMD5(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            return Convert.ToHexString(MD5.HashData(file));
        }
        catch (Exception e)
        {
            throw new IOException("GetFileMD5 fail error: " + e.Message, e);
        }
    }

    public static string? GetStringMD5(string? text) => string.IsNullOrEmpty(text) ? null : GetMD5(Encoding.UTF8.GetBytes(text));

    public static string GetMD5(byte[] bytes) => Convert.ToHexString(MD5.HashData(bytes));
}
