using System.Reflection;

namespace Quillmoor;

/// <summary>Finds and sends messages by name, such as "CtrlMsg.NewDay".</summary>
public static class MsgRegistry
{
    private static readonly OrderedDictionary<string, (Type Table, Action<uint> Send)> Tables = new()
    {
        [nameof(AppMsg)] = (typeof(AppMsg), static id => AppDispatcher.Instance.Dispatch(id)),
        [nameof(MainThreadMsg)] = (typeof(MainThreadMsg), static id => MainThreadDispatcher.Instance.Dispatch(id)),
        [nameof(ChannelRawMsg)] = (typeof(ChannelRawMsg), static id => ChannelDispatcher.Instance.Dispatch(id)),
        [nameof(ChannelMsg)] = (typeof(ChannelMsg), static id => ChannelDispatcher.Instance.Dispatch(id)),
        [nameof(CtrlMsg)] = (typeof(CtrlMsg), static id => CtrlDispatcher.Instance.Dispatch(id)),
        [nameof(UICtrlMsg)] = (typeof(UICtrlMsg), static id => UICtrlDispatcher.Instance.Dispatch(id)),
        [nameof(ModelMsg)] = (typeof(ModelMsg), static id => ModelDispatcher.Instance.Dispatch(id)),
        [nameof(GameMsg)] = (typeof(GameMsg), static id => GameDispatcher.Instance.Dispatch(id)),
    };

    /// <summary>0 for a name that no table has.</summary>
    public static uint GetId(string name) => GetId(Split(name).Table, Split(name).Field);

    public static uint GetId(string table, string field) => GetFields(table).FirstOrDefault(known => known.Name == field)?.GetRawConstantValue() as uint? ?? 0;

    public static string? GetName(string table, uint id) =>
        GetFields(table).FirstOrDefault(field => (uint)field.GetRawConstantValue()! == id) is { } found ? $"{table}.{found.Name}" : null;

    public static void Dispatch(string name) => Dispatch(Split(name).Table, GetId(name));

    public static void Dispatch(string table, uint id)
    {
        if (Tables.TryGetValue(table, out var known))
            known.Send(id);
    }

    private static (string Table, string Field) Split(string name) => name.Split('.') is [var table, var field, ..] ? (table, field) : (name, "");

    private static IEnumerable<FieldInfo> GetFields(string table) =>
        Tables.TryGetValue(table, out var known) ? known.Table.GetFields(BindingFlags.Public | BindingFlags.Static).Where(static field => field.FieldType == typeof(uint)) : [];
}
