using System.Text;
using System.Text.Json;

namespace Quillmoor;

/// <summary>Stores objects in encrypted files. The channel encrypts them.</summary>
public static class LocalFile
{
    public static bool Write(string path, object value, string key = "") => WriteText(path, JsonUtil.ToJson(value), key);

    /// <summary>Encrypts and saves a text. If that fails, the old file is kept, an error is logged and the result is false.</summary>
    public static bool WriteText(string path, string text, string key = "") => Try(path, () =>
        StoredFile.Write(path, Encoding.UTF8.GetBytes(IChannel.Current.EncryptedString(path, text, key) ?? throw new IOException("The channel could not encrypt it"))));

    public static bool Delete(string path) => !File.Exists(path) || Try(path, () => File.Delete(path));

    /// <summary>Creates a folder if it does not exist. Returns false and logs an error if that fails.</summary>
    public static bool CreateFolder(string path) => Try(path, () => StoredFile.CreateFolder(path));

    /// <summary>Reads an object. Returns null if the file does not exist. If it cannot be read, also logs an error.</summary>
    public static T? Read<T>(string path, string key = "") where T : class
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return JsonUtil.FromJson<T>(IChannel.Current.DecryptedString(path, File.ReadAllText(path), key) ?? "");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or JsonException
            or System.Security.Cryptography.CryptographicException)
        {
            LogUtil.LogErrorFormat("[JsonEncryptUtil]ReadFormLocalFile decryptedString Fail: {0}\n{1}", path, e.Message);
            return null;
        }
    }

    private static bool Try(string path, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogErrorFormat("[LocalFile]{0}: {1}", path, e.Message);
            return false;
        }
    }
}
