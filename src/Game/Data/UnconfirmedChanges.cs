using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>
/// Record changes and payments that the server has not confirmed. They are saved in one file with the board and the tools, so that all of them
/// always match.
/// </summary>
internal sealed class UnconfirmedChanges
{
    public string server = "";
    public string uid = "";
    public long data_ver;
    public JsonObject? changes;
    public List<Payment> payments = [];

    private static StoredSettings Store => GameRun.Current.Settings;

    /// <summary>The hosts of the server, without their ports. The port of a local server changes.</summary>
    private static string Server => string.Join(' ', AppIdentity.Instance.ServerAddresses
        .Select(static address => Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.Host : "").Distinct());

    private static string Player => AppFacade.UserInfo?.Uid ?? "";

    public static void Save(IReadOnlyDictionary<string, object?> changes, long version, IReadOnlyList<Payment> payments)
    {
        if (changes.Count + payments.Count == 0)
            Store.Delete(PrefsKeyConst.unconfirmedChanges);
        else
            Store.SetText(PrefsKeyConst.unconfirmedChanges, JsonUtil.ToJson(new UnconfirmedChanges
            {
                server = Server,
                uid = Player,
                data_ver = version,
                changes = JsonUtil.ToJsonObject(changes),
                payments = [.. payments],
            }));
    }

    /// <summary>Returns the unconfirmed changes of this player on this server.</summary>
    public static UnconfirmedChanges Read()
    {
        var left = PrefsUtil.ReadObject<UnconfirmedChanges>(PrefsKeyConst.unconfirmedChanges) ?? EarlierVersions.ReadUnconfirmed();
        return left != null && left.server == Server && left.uid == Player ? left : new();
    }

    /// <summary>Adds the unconfirmed changes to the record and returns them for the next upload. A newer record comes from another device and stays as it is.</summary>
    public IEnumerable<KeyValuePair<string, object?>> Restore(ref Preferences record)
    {
        if (changes == null || data_ver < record.data_ver)
            return [];
        var whole = JsonUtil.ToJsonObject(record)!;
        foreach (var (name, value) in changes)
            whole[name] = value?.DeepClone();
        record = JsonUtil.FromJson<Preferences>(whole.ToJsonString()) ?? record;
        return changes.Select(static member => KeyValuePair.Create(member.Key, (object?)member.Value));
    }
}
