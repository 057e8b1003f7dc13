using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Quillmoor;

/// <summary>Typed settings from a table. Each property has the name of its row, and a default for a missing row.</summary>
public abstract class VOStatic<TModel, TRow> where TModel : VOModel<TModel, TRow>, new() where TRow : StaticVO
{
    protected static T Get<T>(T otherwise, [CallerMemberName] string name = "") where T : notnull =>
        VOModel<TModel, TRow>.Instance.GetSetting(name, otherwise);
}

/// <summary>Converts a cell to the type of a setting.</summary>
internal static class StaticValue
{
    /// <summary>
    /// Converts a cell to the type of the setting. Returns 0 for text that is not a number, false for text other than "true", and the default for an
    /// unreadable list.
    /// </summary>
    public static T Convert<T>(object? cell, T otherwise, string name) where T : notnull
    {
        if (cell == null)
            return otherwise;
        var text = System.Convert.ToString(cell, CultureInfo.InvariantCulture) ?? "";
        object? value = otherwise switch
        {
            int => ConvertUtil.ToInt(text),
            float => ConvertUtil.ToFloat(text),
            bool => ConvertUtil.ToBool(text),
            string => text,
            _ => ReadList<T>(text, name),
        };
        return value is T typed ? typed : otherwise;
    }

    private static object? ReadList<T>(string text, string name)
    {
        try
        {
            return JsonUtil.FromJson<T>(text);
        }
        catch (JsonException e)
        {
            LogUtil.LogErrorFormat("[VOModel]{0} keeps its default: {1}", name, e.Message);
            return null;
        }
    }
}
