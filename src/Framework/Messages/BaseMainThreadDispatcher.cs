using System.Collections.Concurrent;

namespace Quillmoor;

/// <summary>Takes messages from any thread and delivers them on the main thread, once a frame.</summary>
public abstract class BaseMainThreadDispatcher<TSelf> : SingletonMono<TSelf>, IMsgDispatcher
    where TSelf : BaseMainThreadDispatcher<TSelf>, new()
{
    private readonly ConcurrentQueue<(BaseMsg Msg, Action Deliver)> waiting = new();
    private BaseMsg? delivered;

    public KeyedListenerTable<BaseMsg> Listeners { get; } = new();

    protected override string GroupName => FrameRoots.Dispatcher;

    /// <summary>Hands a message over from any thread. What nobody listens to now is dropped.</summary>
    public void Dispatch<P>(Msg<P> msg, P param)
    {
        if (this.HasListener(msg))
            waiting.Enqueue((msg, () => Listeners.Dispatch(msg, param)));
    }

    /// <summary>Whether a listener to this message is at work, on the thread that asks.</summary>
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

/// <summary><see cref="MainThreadMsg"/>: hand-overs of the framework.</summary>
public sealed class MainThreadDispatcher : BaseMainThreadDispatcher<MainThreadDispatcher>;

/// <summary><see cref="ChannelRawMsg"/> and <c>ChannelMsg</c>: what the platform's channel reports.</summary>
public sealed class ChannelDispatcher : BaseMainThreadDispatcher<ChannelDispatcher>;
