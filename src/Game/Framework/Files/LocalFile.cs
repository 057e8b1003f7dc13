using System.Text.Json;

namespace Quillmoor;

/// <summary>Records in files of the game's own, enciphered by the channel. A new file is written beside the old one, which it then replaces.</summary>
public static class LocalFile
{
    public static void Write(string path, object value, string key = "") => WriteText(path, JsonUtil.ToJson(value), key);

    public static void WriteText(string path, string text, string key = "")
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var beside = $"{path}.{Environment.ProcessId}";
        File.WriteAllText(beside, Channel.Current.EncryptedString(path, text, key));
        File.Move(beside, path, overwrite: true);
    }

    public static void Delete(string path)
    {
        if (File.Exists(path))
            File.Delete(path);
    }

    /// <summary>Null when there is no such file, or, with a line in the log, when it cannot be read.</summary>
    public static T? Read<T>(string path, string key = "") where T : class
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return JsonUtil.FromJson<T>(Channel.Current.DecryptedString(path, File.ReadAllText(path), key) ?? "");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or JsonException or System.Security.Cryptography.CryptographicException)
        {
            LogUtil.LogErrorFormat("[JsonEncryptUtil]ReadFormLocalFile decryptedString Fail: {0}\n{1}", path, e.Message);
            return null;
        }
    }
}
