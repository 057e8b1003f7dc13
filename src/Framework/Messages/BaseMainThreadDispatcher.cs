using System.Collections.Concurrent;

namespace Quillmoor;

/// <summary>Accepts messages from any thread and delivers them on the main thread in the next frame.</summary>
public abstract class BaseMainThreadDispatcher<TSelf> : SingletonMono<TSelf>, IMsgDispatcher
    where TSelf : BaseMainThreadDispatcher<TSelf>, new()
{
    private readonly ConcurrentQueue<(BaseMsg Msg, Action Deliver)> waiting = new();
    private BaseMsg? delivered;

    public KeyedListenerTable<BaseMsg> Listeners { get; } = new();

    protected override string GroupName => FrameRoots.Dispatcher;

    /// <summary>Queues a message. Can be called from any thread. Messages without a listener are dropped.</summary>
    public void Dispatch<P>(Msg<P> msg, P param)
    {
        if (this.HasListener(msg))
            waiting.Enqueue((msg, () => Listeners.Dispatch(msg, param)));
    }

    /// <summary>Returns true if a listener of this message is running, on the calling thread.</summary>
    public bool IsDelivering(BaseMsg msg) => Run.MainThread.IsHere && delivered == msg;

    public void Clear()
    {
        waiting.Clear();
        Listeners.Clear();
    }

    protected override void OnUpdate()
    {
        while (waiting.TryDequeue(out var message))
        {
            delivered = message.Msg;
            Run.Guard(message.Deliver, this);
            delivered = null;
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }
}

/// <summary>Delivers <see cref="MainThreadMsg"/>.</summary>
public sealed class MainThreadDispatcher : BaseMainThreadDispatcher<MainThreadDispatcher>;

/// <summary>Delivers <see cref="ChannelRawMsg"/> and <c>ChannelMsg</c>, the messages of the platform.</summary>
public sealed class ChannelDispatcher : BaseMainThreadDispatcher<ChannelDispatcher>;
