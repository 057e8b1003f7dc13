/*
 * Carries server messages from the thread that receives them to listeners that run in the frame
 * update. Dispatch puts a message in a concurrent queue and adds its size to a shared counter;
 * OnUpdate takes up to batchSize messages and passes each to the listeners registered under its
 * type name. Dispatch does not refuse messages when the queue is full, so the producer has to
 * check IsFull and resume on HasRoom. Listeners are kept in plain collections and must be
 * registered on the thread that runs the updates.
 */
using System.Collections.Concurrent;

namespace Quillmoor;

/// <summary>Delivers the messages of the server to their listeners, a few in each frame.</summary>
public sealed class WSNetDispatcher : SingletonMono<WSNetDispatcher>
{
    /// <summary>
    /// Compared with the summed SizeOf values, not with a number of messages. 4 &lt;&lt; 20 is
    /// 4,194,304, so 4,195 messages without JSON text, at 1,000 each, already count as full.
    /// </summary>
    private const int MaxWaitingSize = 4 << 20;
    private const int RecordSize = 1000;

    private readonly KeyedListenerTable<string> listeners = new();
    /// <summary>
    /// Maps the name of a record type to a function that casts to that type and calls its
    /// listeners. Entries are only added; Clear empties the listeners but leaves these.
    /// </summary>
    private readonly Dictionary<string, Action<BaseS2CJsonProto>> deliveries = [];
    private readonly ConcurrentQueue<BaseS2CJsonProto> waiting = new();
    private long waitingSize;
    private int batchSize = 10;
    private IReadOnlyCollection<string> quietNames = [];

    protected override string GroupName => FrameRoots.Dispatcher;

    /// <summary>
    /// The size is the highest number of messages per frame; with 0 or less, none would be
    /// delivered. Quiet names are left out of the log unless the answer has an error.
    /// </summary>
    public void Init(int size, IReadOnlyCollection<string> quiet) => (batchSize, quietNames) = (size, quiet);

    public void AddListener<A>(Action<A> listener) where A : BaseS2CJsonProto => ListenersFor<A>().AddListener(typeof(A).Name, listener);

    public void RemoveListener<A>(Action<A> listener) where A : BaseS2CJsonProto => ListenersFor<A>().RemoveListener(typeof(A).Name, listener);

    public void AddPriorityListener<A>(Action<A> listener) where A : BaseS2CJsonProto => ListenersFor<A>().AddPriorityListener(typeof(A).Name, listener);

    public void RemovePriorityListener<A>(Action<A> listener) where A : BaseS2CJsonProto =>
        ListenersFor<A>().RemovePriorityListener(typeof(A).Name, listener);

    public void AddOnceListener<A>(Action<A> listener) where A : BaseS2CJsonProto => ListenersFor<A>().AddOnceListener(typeof(A).Name, listener);

    public void RemoveOnceListener<A>(Action<A> listener) where A : BaseS2CJsonProto => ListenersFor<A>().RemoveOnceListener(typeof(A).Name, listener);

    /// <summary>Raised when a full queue has room again.</summary>
    public event Action? HasRoom;

    public bool IsFull => Interlocked.Read(ref waitingSize) > MaxWaitingSize;

    /// <summary>Queues a message. Can be called from any thread.</summary>
    public void Dispatch(BaseS2CJsonProto response)
    {
        // Counted before queueing, so that Take on another thread cannot subtract a size that has
        // not been added yet.
        Interlocked.Add(ref waitingSize, SizeOf(response));
        waiting.Enqueue(response);
    }

    public void ClearProtoMsg()
    {
        Forget();
        LogUtil.Log("[WSNetDispatcher]ClearProtoMsg");
    }

    public void Clear()
    {
        Forget();
        listeners.Clear();
    }

    protected override void OnUpdate()
    {
        // Read before the batch, so that HasRoom is raised once when a frame brings the size back
        // under the limit, and not in every frame with room.
        var wasFull = IsFull;
        for (var left = batchSize; left > 0 && Take() is { } response; left--)
        {
            // Caught for each message, so one failing delivery does not stop the rest of the
            // batch.
            try
            {
                Deliver(response);
            }
            catch (Exception e)
            {
                LogUtil.LogError("[WSNetDispatcher]AutoDispatch Exception: " + e);
            }
        }
        if (wasFull && !IsFull)
            HasRoom?.Invoke();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }

    /// <summary>
    /// Has to give the same result when a message is queued and when it is taken, or the counter
    /// drifts away from the real content of the queue.
    /// </summary>
    private static int SizeOf(BaseS2CJsonProto response) => RecordSize + (response.GetRawJson()?.Length ?? 0);

    private BaseS2CJsonProto? Take()
    {
        if (waiting.TryDequeue(out var response))
            Interlocked.Add(ref waitingSize, -SizeOf(response));
        return response;
    }

    private void Forget()
    {
        while (Take() != null)
        {
            // Taking a message also reduces the size.
        }
    }

    private void Deliver(BaseS2CJsonProto response)
    {
        var name = response.type ?? "";
        if (WSNetMgr.IsVerboseLog)
            Log(response, name);
        // The type sent by the server must equal the class name of the record. A message whose
        // name was never registered is dropped here.
        deliveries.GetValueOrDefault(name)?.Invoke(response);
    }

    /// <summary>Registers how to deliver a message, because only its listeners know the type of its record.</summary>
    private AnswerListeners<A> ListenersFor<A>() where A : BaseS2CJsonProto
    {
        // Only the first registration of a name counts, so two record classes with the same simple
        // name would clash: the cast to the first one would fail for the other.
        deliveries.TryAdd(typeof(A).Name, answer => listeners.Dispatch(typeof(A).Name, (A)answer, "[WSNetDispatcher]InvokeMethods Exception: "));
        return new(listeners);
    }

    private void Log(BaseS2CJsonProto response, string name)
    {
        if (!string.IsNullOrEmpty(response.err))
            LogUtil.LogErrorFormat("{0}\n{1}", $"[WSNetDispatcher]Response: {name} Error: {response.err}", response.GetRawJson());
        else if (!quietNames.Contains(name))
            LogUtil.LogFormat("{0}\n{1}", "[WSNetDispatcher]Response: " + name, response.GetRawJson());
    }

    /// <summary>
    /// A typed view for one kind of message. All views share the one listener table, so creating a
    /// new one for each call loses nothing.
    /// </summary>
    private sealed record AnswerListeners<A>(KeyedListenerTable<string> Listeners) : IListeners<string, A>;
}
