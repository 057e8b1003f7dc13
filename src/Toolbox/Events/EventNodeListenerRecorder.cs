namespace Quillmoor;

/// <summary>Records listeners of several nodes, so that all of them can be removed with one call.</summary>
public sealed class EventNodeListenerRecorder
{
    private readonly List<(EventNode Node, string Type, Action<BaseEvent> Listener)> records = [];

    public void Add(EventNode node, Action<BaseEvent> listener, string type, int priority = 0, bool dispatchOnce = false)
    {
        if (node.HasListener(type, listener))
        {
            LogUtil.LogWarning("添加消息失败重复添加消息id=" + type);
            return;
        }
        records.Add((node, type, listener));
        node.AttachListener(type, listener, priority, dispatchOnce);
    }

    public void Add(EventNode node, Action<BaseEvent> listener, int type, int priority = 0, bool dispatchOnce = false) =>
        Add(node, listener, type.ToString(CultureInfo.InvariantCulture), priority, dispatchOnce);

    public void Remove(EventNode node, Action<BaseEvent> listener, string type)
    {
        records.RemoveAll(record => record == (node, type, listener));
        node.DetachListener(type, listener);
    }

    public void RemoveAll()
    {
        foreach (var (node, type, listener) in records)
            node.DetachListener(type, listener);
        records.Clear();
    }
}
