using System.Text;
using System.Text.Json;

namespace Quillmoor;

/// <summary>Records in files of the game's own, enciphered by the channel.</summary>
public static class LocalFile
{
    public static bool Write(string path, object value, string key = "") => WriteText(path, JsonUtil.ToJson(value), key);

    /// <summary>False, with a line in the log, when the cipher or the disk refuses it; the old file stays.</summary>
    public static bool WriteText(string path, string text, string key = "") => Try(path, () =>
        StoredFile.Write(path, Encoding.UTF8.GetBytes(IChannel.Current.EncryptedString(path, text, key) ?? throw new IOException("It was not enciphered"))));

    public static bool Delete(string path) => !File.Exists(path) || Try(path, () => File.Delete(path));

    /// <summary>Makes the folder unless it is there.</summary>
    public static bool CreateFolder(string path) => Try(path, () => StoredFile.CreateFolder(path));

    /// <summary>Null when there is no such file, or, with a line in the log, when it cannot be read.</summary>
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
