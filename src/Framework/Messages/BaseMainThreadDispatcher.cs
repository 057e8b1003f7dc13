using System.Collections.Concurrent;

namespace Quillmoor;

/// <summary>Takes messages from any thread and delivers them on the main thread, once a frame.</summary>
public abstract class BaseMainThreadDispatcher<TSelf, TKey, TValue> : SingletonMono<TSelf>, IListeners<TKey, TValue>
    where TSelf : BaseMainThreadDispatcher<TSelf, TKey, TValue>, new()
    where TKey : notnull
{
    private readonly ConcurrentQueue<(TKey Key, TValue Value)> waiting = new();

    public KeyedListenerTable<TKey, TValue> Listeners { get; } = new();

    protected override string GroupName => FrameRoots.Dispatcher;

    /// <summary>Hands a message over from any thread. What nobody listens to now is dropped.</summary>
    public void Dispatch(TKey key, TValue value = default!)
    {
        if (this.HasListener(key))
            waiting.Enqueue((key, value));
    }

    public void Clear()
    {
        waiting.Clear();
        Listeners.Clear();
    }

    protected override void OnUpdate()
    {
        while (waiting.TryDequeue(out var message))
            Listeners.Dispatch(message.Key, message.Value);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }
}

/// <summary><see cref="MainThreadMsg"/>: hand-overs of the framework.</summary>
public sealed class MainThreadDispatcher : BaseMainThreadDispatcher<MainThreadDispatcher, uint, object?>;

/// <summary><see cref="ChannelRawMsg"/> and <see cref="ChannelMsg"/>: what the platform's channel reports.</summary>
public sealed class ChannelDispatcher : BaseMainThreadDispatcher<ChannelDispatcher, uint, object?>;
