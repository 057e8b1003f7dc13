using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>Changes of the player's record that the server had not confirmed when the game was left. The next login brings them back, unless they arrived.</summary>
internal sealed class UnconfirmedChanges
{
    public string server = "";
    public string uid = "";
    public long data_ver;
    public JsonObject? changes;

    private static string Address => Uri.TryCreate(WSNetMgr.Instance.CurrentUrl, UriKind.Absolute, out var address) ? address.Host : "";

    private static string Player => AppFacade.UserInfo?.Uid ?? "";

    private static string Path => LocalPaths.UnconfirmedPreferences;

    public static void Save(IReadOnlyDictionary<string, object?> changes, long version)
    {
        if (changes.Count > 0)
            LocalFile.Write(Path, new UnconfirmedChanges { server = Address, uid = Player, data_ver = version, changes = JsonUtil.ToJsonObject(changes) });
        else
            LocalFile.Delete(Path);
    }

    /// <summary>Puts into the record what the server lacks, and returns it for the next upload.</summary>
    public static IEnumerable<KeyValuePair<string, object?>> Restore(ref Preferences record)
    {
        var left = LocalFile.Read<UnconfirmedChanges>(Path);
        LocalFile.Delete(Path);
        if (left?.changes == null || left.server != Address || left.uid != Player || left.data_ver <= record.data_ver)
            return [];
        var whole = JsonUtil.ToJsonObject(record)!;
        foreach (var (name, value) in left.changes)
            whole[name] = value?.DeepClone();
        record = JsonUtil.FromJson<Preferences>(whole.ToJsonString()) ?? record;
        return left.changes.Select(static member => KeyValuePair.Create(member.Key, (object?)member.Value));
    }
}
