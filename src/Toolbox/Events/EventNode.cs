using System.Collections.Concurrent;

namespace Quillmoor;

/// <summary>
/// Dispatches events of one object, by priority. A listener can stop an event. Added and removed listeners take effect in the next frame, never
/// during an event.
/// </summary>
public class EventNode : Component
{
    private readonly ConcurrentQueue<Action> changes = new();
    private readonly ConcurrentQueue<BaseEvent> events = new();
    private readonly Dictionary<string, List<Listener>> listeners = [];
    private int ready;

    /// <summary>If true, `QueueEvent` can be called from any thread. The event is dispatched on the main thread, in the frame after the next.</summary>
    public bool ThreadSafe { get; set; }

    /// <summary>While false, queued events wait.</summary>
    public virtual bool IsValid => IsActive;

    public bool HasListener(string type, Action<BaseEvent> listener) =>
        listeners.TryGetValue(type, out var list) && list.Exists(entry => entry.Call == listener);

    public void AttachListener(string type, Action<BaseEvent> listener, int priority = 0, bool dispatchOnce = false)
    {
        changes.Enqueue(() => Attach(type, new Listener(listener, priority, dispatchOnce)));
        // A recorder is used only on the main thread. Other threads must remove their listeners themselves.
        if (Run.MainThread.IsHere)
            ListenerRecorder.Add(() => DetachListener(type, listener));
    }

    public void AttachListener(int type, Action<BaseEvent> listener, int priority = 0, bool dispatchOnce = false) =>
        AttachListener(TextOf(type), listener, priority, dispatchOnce);

    public void DetachListener(string type, Action<BaseEvent> listener) => changes.Enqueue(() => Detach(type, listener));

    public void DetachListener(int type, Action<BaseEvent> listener) => DetachListener(TextOf(type), listener);

    /// <summary>Dispatches an event immediately, or queues it if `ThreadSafe` is true.</summary>
    public void QueueEvent(BaseEvent e)
    {
        if (ThreadSafe)
            events.Enqueue(e);
        else
            QueueEventNow(e);
    }

    public void QueueEvent(string type) => QueueEvent(new BaseEvent(type));

    public void QueueEvent(int type) => QueueEvent(TextOf(type));

    public void QueueEvent<T>(string type, T value) => QueueEvent(new ValueEvent<T>(type, value));

    public void QueueEvent<T>(int type, T value) => QueueEvent(TextOf(type), value);

    /// <summary>Dispatches an event immediately.</summary>
    public void QueueEventNow(BaseEvent e)
    {
        if (!listeners.TryGetValue(e.Name, out var list))
            return;
        var reached = new List<Listener>();
        for (int i = 0, count = list.Count; i < count && i < list.Count && !e.IsConsumed; i++)
        {
            var listener = list[i];
            if (listener.Once)
                reached.Add(listener);
            listener.Call(e);
        }
        reached.ForEach(listener => list.Remove(listener));
    }

    public void QueueEventNow(string type) => QueueEventNow(new BaseEvent(type));

    public void QueueEventNow(int type) => QueueEventNow(TextOf(type));

    public void QueueEventNow<T>(string type, T value) => QueueEventNow(new ValueEvent<T>(type, value));

    protected override void OnUpdate()
    {
        while (changes.TryDequeue(out var change))
            change();
        DispatchQueued();
        OnNodeUpdate();
    }

    protected virtual void OnNodeUpdate() { }

    private void DispatchQueued()
    {
        if (!IsValid)
            return;
        while (ready > 0 && events.TryDequeue(out var e))
        {
            ready--;
            QueueEventNow(e);
        }
        ready = events.Count;
    }

    private void Attach(string type, Listener listener)
    {
        if (type.Length == 0)
            return;
        if (HasListener(type, listener.Call))
        {
            LogUtil.Log($"LogicNode, AttachListenerNow: {listener.Call.Method} is already in list for event: {type}");
            return;
        }
        if (!listeners.TryGetValue(type, out var list))
            listeners[type] = list = [];
        var place = list.FindIndex(entry => entry.Priority < listener.Priority);
        list.Insert(place < 0 ? list.Count : place, listener);
    }

    private void Detach(string type, Action<BaseEvent> listener)
    {
        if (type.Length == 0)
            LogUtil.LogError("回调函数或者 事件类型不能为空");
        else if (listeners.TryGetValue(type, out var list))
            list.RemoveAll(entry => entry.Call == listener);
    }

    private static string TextOf(int type) => type.ToString(CultureInfo.InvariantCulture);

    private sealed record Listener(Action<BaseEvent> Call, int Priority, bool Once);
}
