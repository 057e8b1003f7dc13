/*
 * Keeps one node per id, created on first request, and passes its changes to the listeners of that
 * id. RedDotNode.SetRed drives this: it dispatches the node, continues with the parent and saves
 * at the root.
 */
namespace Quillmoor;

/// <summary>Contains all red dots, reports their changes and stores which of them are red.</summary>
public sealed class RedDotDispatcher : Singleton<RedDotDispatcher>
{
    private const string RecordsKey = "RedDotDispatcher_beforeRedDotRecords";
    private readonly Dictionary<uint, RedDotNode> nodes = [];
    private readonly ListenerTable<uint> listeners = new();

    public RedDotDispatcher() => LoadRecords();

    public RedDotNode GetNode(uint id)
    {
        if (!nodes.TryGetValue(id, out var node))
            nodes[id] = node = new RedDotNode(id);
        return node;
    }

    public void AddListener(uint id, Action<RedDotNode> listener) => listeners.Add(id, listener);

    public void RemoveListener(uint id, Action<RedDotNode> listener) => listeners.Remove(id, listener);

    public void Dispatch(RedDotNode node) => listeners.Call(node.MsgId, node);

    public void Dispatch(uint id)
    {
        // An id without a node is ignored here, while GetNode would create one.
        if (nodes.TryGetValue(id, out var node))
            Dispatch(node);
    }

    public void SaveRecords() =>
        PrefsUtil.WriteObject(RecordsKey, nodes.Values.Where(static node => node.IsRed).Select(static node => node.MsgId).ToList());

    public void Clear() => listeners.Clear();

    private void LoadRecords()
    {
        // Sets the flag directly, because SetRed would dispatch and save through Instance while
        // this constructor is still running.
        foreach (var id in PrefsUtil.ReadObject<List<uint>>(RecordsKey) ?? [])
            GetNode(id).IsRed = true;
    }
}
