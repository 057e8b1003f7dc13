using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>
/// What the server may not have heard of yet: changes of the player's record and open payments. It lies in the stored settings, which are written
/// as a whole, so that it always fits the board and the tools beside it.
/// </summary>
internal sealed class UnconfirmedChanges
{
    public string server = "";
    public string uid = "";
    public long data_ver;
    public JsonObject? changes;
    public List<Payment> payments = [];

    private static StoredSettings Store => GameRun.Current.Settings;

    /// <summary>Ports change, and a server may have several addresses.</summary>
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

    /// <summary>What was left for this player of this server. Earlier versions kept it in a file, which counts until the server knows a newer record.</summary>
    public static UnconfirmedChanges Read()
    {
        var left = PrefsUtil.ReadObject<UnconfirmedChanges>(PrefsKeyConst.unconfirmedChanges) ?? LocalFile.Read<UnconfirmedChanges>(LocalPaths.FormerUnconfirmed);
        return left != null && left.server == Server && left.uid == Player ? left : new();
    }

    /// <summary>Puts into the record what the server lacks, and returns it for the next upload. A newer record comes from another device.</summary>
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
