using System.Text.Json;

namespace Quillmoor;

/// <summary>Records in files of the game's own, enciphered. A new file is written beside the old one, which it then replaces.</summary>
public static class LocalFile
{
    public static void Write(string path, object value)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path + ".new", JsonEncryptUtil.EncryptText(JsonUtil.ToJson(value)));
        File.Move(path + ".new", path, overwrite: true);
    }

    /// <summary>Null when there is no such file, or, with a line in the log, when it cannot be read.</summary>
    public static T? Read<T>(string path) where T : class
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return JsonUtil.FromJson<T>(JsonEncryptUtil.DecryptText(File.ReadAllText(path)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or JsonException or System.Security.Cryptography.CryptographicException)
        {
            LogUtil.LogErrorFormat("[JsonEncryptUtil]ReadFormLocalFile decryptedString Fail: {0}\n{1}", path, e.Message);
            return null;
        }
    }
}
