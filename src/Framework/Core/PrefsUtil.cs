/*
 * Wraps the settings store of the running game and logs the key and value of what it writes or
 * finds. Objects share the text entries with strings, so ReadString on the key of an object
 * returns its JSON. The generic ReadObject relies on the one that takes a Type, which returns null
 * for a missing key, empty text or unreadable JSON.
 */
using System.Text.Json;

namespace Quillmoor;

/// <summary>Reads and writes the stored settings. A bool is stored as 1 or 2, an object as JSON.</summary>
public static class PrefsUtil
{
    private const int True = 1;
    private const int False = 2;

    private static StoredSettings Store => GameRun.Current.Settings;

    public static void WriteInt(string key, int value)
    {
        Store.SetInt(key, value);
        Log("WriteInt", key, value);
    }

    public static void WriteBool(string key, bool value)
    {
        Store.SetInt(key, value ? True : False);
        Log("WriteBool", key, value);
    }

    public static void WriteString(string key, string value)
    {
        Store.SetText(key, value);
        Log("WriteString", key, value);
    }

    public static void WriteObject(string key, object value)
    {
        var json = JsonUtil.ToJson(value);
        Store.SetText(key, json);
        Log("WriteObject", key, json);
    }

    public static int ReadInt(string key, int otherwise = 0)
    {
        var value = Store.GetInt(key, otherwise);
        Log("ReadInt", key, value);
        return value;
    }

    public static bool ReadBool(string key, bool otherwise = false)
    {
        if (!Store.Has(key))
            return otherwise;
        // Only 1 counts as true. A stored 2, or a 0 written with WriteInt, gives false even if
        // otherwise is true.
        var value = Store.GetInt(key, otherwise ? True : False) == True;
        Log("ReadBool", key, value);
        return value;
    }

    public static string ReadString(string key)
    {
        var value = Store.GetText(key);
        Log("ReadString", key, value);
        return value;
    }

    /// <summary>Returns the default value if nothing is stored or the JSON does not fit the type. The second case logs an error.</summary>
    public static T? ReadObject<T>(string key) => ReadObject(key, typeof(T)) is T value ? value : default;

    public static object? ReadObject(string key, Type type)
    {
        if (!Store.Has(key))
        {
            LogUtil.LogFormat("[PrefsUtil ReadObject]Key: {0}, Not Has Key", key);
            return null;
        }
        var json = Store.GetText(key);
        // Empty text is not valid JSON, so it counts as no data and does not reach the parser.
        if (json.Length == 0)
        {
            LogUtil.LogFormat("[PrefsUtil ReadObject]Key: {0}, Data Is Null", key);
            return null;
        }
        Log("ReadObject", key, json);
        // Only a JsonException becomes null here. Other exceptions from the conversion reach the
        // caller.
        try
        {
            return JsonUtil.FromJson(json, type);
        }
        catch (JsonException e)
        {
            LogUtil.LogErrorFormat("[PrefsUtil ReadObject]Key: {0}, Cannot Be Read: {1}", key, e.Message);
            return null;
        }
    }

    public static bool HasKey(string key) => Store.Has(key);

    public static void DeleteKey(string key) => Store.Delete(key);

    public static void DeleteAll() => Store.DeleteAll();

    /// <summary>
    /// The line break after the key matters: PrivateTexts recognizes keys ending in _localUid or
    /// _newAidTest by it and hides the value that follows. The operation becomes part of the
    /// format, so it must not contain braces.
    /// </summary>
    private static void Log(string operation, string key, object value) =>
        LogUtil.LogFormat("[PrefsUtil " + operation + "]Key: {0}\n{1}", key, value);
}
