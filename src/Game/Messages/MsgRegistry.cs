/*
 * Translates between the text names, ids and dispatchers of messages, so that callers can send one
 * without its typed field. A name is split into table and field, the table is looked up in a fixed
 * list, and its public static fields are searched by reflection. Unknown names lead to 0, null or
 * no send instead of an exception. Nothing is cached, so each lookup reads the fields again.
 */
using System.Reflection;

namespace Quillmoor;

/// <summary>Finds and sends messages by name, such as "CtrlMsg.NewDay".</summary>
public static class MsgRegistry
{
    /// <summary>
    /// The dispatchers are wrapped in functions, so a singleton is fetched only when a message is
    /// really sent and not when this class is initialized.
    /// </summary>
    private static readonly OrderedDictionary<string, (Type Table, Func<IMsgDispatcher> Dispatcher)> Tables = new()
    {
        [nameof(AppMsg)] = (typeof(AppMsg), static () => AppDispatcher.Instance),
        [nameof(MainThreadMsg)] = (typeof(MainThreadMsg), static () => MainThreadDispatcher.Instance),
        [nameof(ChannelRawMsg)] = (typeof(ChannelRawMsg), static () => ChannelDispatcher.Instance),
        [nameof(ChannelMsg)] = (typeof(ChannelMsg), static () => ChannelDispatcher.Instance),
        [nameof(CtrlMsg)] = (typeof(CtrlMsg), static () => CtrlDispatcher.Instance),
        [nameof(UICtrlMsg)] = (typeof(UICtrlMsg), static () => UICtrlDispatcher.Instance),
        [nameof(ModelMsg)] = (typeof(ModelMsg), static () => ModelDispatcher.Instance),
        [nameof(GameMsg)] = (typeof(GameMsg), static () => GameDispatcher.Instance),
    };

    /// <summary>Returns the name of a class of messages, or null if the class contains none.</summary>
    public static string? GetTableName(Type table) =>
        table == typeof(RedDotMsg) || (Tables.TryGetValue(table.Name, out var known) && known.Table == table) ? table.Name : null;

    /// <summary>Returns the id of a message, or 0 if no table contains the name.</summary>
    public static uint GetId(string name) => GetId(Split(name).Table, Split(name).Field);

    /// <summary>
    /// FirstOrDefault yields a tuple of nulls when nothing matches, hence the null check before Id.
    /// </summary>
    public static uint GetId(string table, string field) => GetMessages(table).FirstOrDefault(known => known.Name == field).Msg?.Id ?? 0;

    public static string? GetName(string table, uint id) =>
        GetMessages(table).FirstOrDefault(known => known.Msg.Id == id) is { Name: { } name } ? $"{table}.{name}" : null;

    public static void Dispatch(string name) => Dispatch(Split(name).Table, GetId(name));

    /// <summary>Sends a message without a parameter.</summary>
    public static void Dispatch(string table, uint id)
    {
        // RedDotMsg has no row in the list, so its id goes straight to its dispatcher. For an
        // unknown table the search below finds nothing, and the null check also skips the
        // Tables[table] lookup, which would throw.
        if (table == nameof(RedDotMsg))
            RedDotDispatcher.Instance.Dispatch(id);
        else
            GetMessages(table).FirstOrDefault(known => known.Msg.Id == id).Msg?.SendWithoutPayload(Tables[table].Dispatcher());
    }

    /// <summary>
    /// A type that is not a known table becomes "", which matches no table, so nothing is sent.
    /// </summary>
    public static void Dispatch(Type table, uint id) => Dispatch(GetTableName(table) ?? "", id);

    /// <summary>
    /// "CtrlMsg.NewDay" gives ("CtrlMsg", "NewDay"), and parts after the second are ignored. A name
    /// without a dot becomes a table with an empty field, which no message matches.
    /// </summary>
    private static (string Table, string Field) Split(string name) => name.Split('.') is [var table, var field, ..] ? (table, field) : (name, "");

    /// <summary>
    /// The cast requires that the public static fields of a table, constants included, are
    /// messages; another kind of field would throw during a search.
    /// </summary>
    private static IEnumerable<(string Name, BaseMsg Msg)> GetMessages(string table) => !Tables.TryGetValue(table, out var known) ? [] :
        known.Table.GetFields(BindingFlags.Public | BindingFlags.Static).Select(static field => (field.Name, (BaseMsg)field.GetValue(null)!));
}
