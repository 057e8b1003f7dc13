using System.Collections.Concurrent;

namespace Quillmoor;

/// <summary>Takes messages from any thread and delivers them on the main thread, once a frame.</summary>
public abstract class BaseMainThreadDispatcher<TSelf, TKey, TValue> : SingletonMono<TSelf>
    where TSelf : BaseMainThreadDispatcher<TSelf, TKey, TValue>, new()
    where TKey : notnull
{
    private readonly ConcurrentQueue<(TKey Key, TValue Value)> waiting = new();
    private readonly ConcurrentDictionary<TKey, int> heardKeys = new();
    private readonly ListenerTable<TKey, TValue> priority = new();
    private readonly ListenerTable<TKey, TValue> normal = new();
    private readonly ListenerTable<TKey, TValue> once = new();

    protected override string GroupName => FrameRoots.Dispatcher;

    public void AddPriorityListener(TKey key, Action<TValue> listener) => Add(priority, key, listener);

    public void AddPriorityListener(TKey key, Action listener) => Add(priority, key, listener);

    public void RemovePriorityListener(TKey key, Action<TValue> listener) => Remove(priority, key, listener);

    public void RemovePriorityListener(TKey key, Action listener) => Remove(priority, key, listener);

    public void AddListener(TKey key, Action<TValue> listener) => Add(normal, key, listener);

    public void AddListener(TKey key, Action listener) => Add(normal, key, listener);

    public void RemoveListener(TKey key, Action<TValue> listener) => Remove(normal, key, listener);

    public void RemoveListener(TKey key, Action listener) => Remove(normal, key, listener);

    public void AddOnceListener(TKey key, Action<TValue> listener) => Add(once, key, listener);

    public void AddOnceListener(TKey key, Action listener) => Add(once, key, listener);

    public void RemoveOnceListener(TKey key, Action<TValue> listener) => Remove(once, key, listener);

    public void RemoveOnceListener(TKey key, Action listener) => Remove(once, key, listener);

    /// <summary>Hands a message over from any thread. What nobody listens to now is dropped.</summary>
    public void Dispatch(TKey key, TValue value = default!)
    {
        if (heardKeys.ContainsKey(key))
            waiting.Enqueue((key, value));
    }

    public void Clear()
    {
        waiting.Clear();
        heardKeys.Clear();
        priority.Clear();
        normal.Clear();
        once.Clear();
    }

    protected override void OnUpdate()
    {
        while (waiting.TryDequeue(out var message))
            Deliver(message.Key, message.Value);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }

    private void Deliver(TKey key, TValue value)
    {
        priority.Call(key, value);
        normal.Call(key, value);
        once.Call(key, value);
        once.Drop(key);
        NoteHeard(key);
    }

    private void Add(ListenerTable<TKey, TValue> table, TKey key, Delegate listener)
    {
        table.Add(key, listener);
        NoteHeard(key);
    }

    private void Remove(ListenerTable<TKey, TValue> table, TKey key, Delegate listener)
    {
        table.Remove(key, listener);
        NoteHeard(key);
    }

    /// <summary>The tables belong to the main thread; other threads ask this copy of their keys.</summary>
    private void NoteHeard(TKey key)
    {
        if (priority.HasKey(key) || normal.HasKey(key) || once.HasKey(key))
            heardKeys[key] = 1;
        else
            heardKeys.TryRemove(key, out _);
    }
}

/// <summary><see cref="MainThreadMsg"/>: hand-overs of the framework.</summary>
public sealed class MainThreadDispatcher : BaseMainThreadDispatcher<MainThreadDispatcher, uint, object?>;

/// <summary><see cref="ChannelRawMsg"/> and <see cref="ChannelMsg"/>: what the platform's channel reports.</summary>
public sealed class ChannelDispatcher : BaseMainThreadDispatcher<ChannelDispatcher, uint, object?>;
