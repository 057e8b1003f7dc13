namespace Quillmoor;

/// <summary>Something that has listeners by key: see <see cref="ListenerExtensions"/> for how they come and go.</summary>
public interface IListeners<TKey> where TKey : notnull
{
    KeyedListenerTable<TKey> Listeners { get; }
}

/// <summary>All its keys bring the same kind of payload.</summary>
public interface IListeners<TKey, TParam> : IListeners<TKey> where TKey : notnull;

/// <summary>
/// Listeners by key in four tiers: first the priority ones, then the normal, the late and those that are called once. Each dispatcher has
/// one, and it serves by itself for messages among a few.
/// </summary>
public sealed class KeyedListenerTable<TKey> : IListeners<TKey, object?> where TKey : notnull
{
    KeyedListenerTable<TKey> IListeners<TKey>.Listeners => this;

    internal ListenerTable<TKey> Priority { get; } = new();

    internal ListenerTable<TKey> Normal { get; } = new();

    internal ListenerTable<TKey> Late { get; } = new();

    internal ListenerTable<TKey> Once { get; } = new();

    /// <summary>Any thread may ask.</summary>
    public bool HasKey(TKey key) => Priority.HasKey(key) || Normal.HasKey(key) || Late.HasKey(key) || Once.HasKey(key);

    public void Dispatch<P>(TKey key, P param, string errorPrefix = "")
    {
        Priority.Call(key, param, errorPrefix);
        Normal.Call(key, param, errorPrefix);
        Late.Call(key, param, errorPrefix);
        Once.Call(key, param, errorPrefix);
        Once.Drop(key);
    }

    public void Clear()
    {
        Priority.Clear();
        Normal.Clear();
        Late.Clear();
        Once.Clear();
    }
}

/// <summary>
/// Adds and removes listeners, which take the payload or nothing. One that was added twice is called twice, and one removal takes one of
/// the two.
/// </summary>
public static class ListenerExtensions
{
    extension<TKey>(IListeners<TKey> dispatcher) where TKey : notnull
    {
        /// <summary>Whether anyone listens; any thread may ask.</summary>
        public bool HasListener(TKey key) => dispatcher.Listeners.HasKey(key);

        public void AddPriorityListener(TKey key, Action listener) => dispatcher.Listeners.Priority.Add(key, listener);

        public void RemovePriorityListener(TKey key, Action listener) => dispatcher.Listeners.Priority.Remove(key, listener);

        public void AddListener(TKey key, Action listener) => dispatcher.Listeners.Normal.Add(key, listener);

        public void RemoveListener(TKey key, Action listener) => dispatcher.Listeners.Normal.Remove(key, listener);

        public void AddLateListener(TKey key, Action listener) => dispatcher.Listeners.Late.Add(key, listener);

        public void RemoveLateListener(TKey key, Action listener) => dispatcher.Listeners.Late.Remove(key, listener);

        public void AddOnceListener(TKey key, Action listener) => dispatcher.Listeners.Once.Add(key, listener);

        public void RemoveOnceListener(TKey key, Action listener) => dispatcher.Listeners.Once.Remove(key, listener);
    }

    extension<TKey, TParam>(IListeners<TKey, TParam> dispatcher) where TKey : notnull
    {
        public void AddPriorityListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Priority.Add(key, listener);

        public void RemovePriorityListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Priority.Remove(key, listener);

        public void AddListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Normal.Add(key, listener);

        public void RemoveListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Normal.Remove(key, listener);

        public void AddLateListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Late.Add(key, listener);

        public void RemoveLateListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Late.Remove(key, listener);

        public void AddOnceListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Once.Add(key, listener);

        public void RemoveOnceListener(TKey key, Action<TParam> listener) => dispatcher.Listeners.Once.Remove(key, listener);
    }

    extension(IMsgDispatcher dispatcher)
    {
        public void AddPriorityListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Priority.Add(msg, listener);

        public void RemovePriorityListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Priority.Remove(msg, listener);

        public void AddListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Normal.Add(msg, listener);

        public void RemoveListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Normal.Remove(msg, listener);

        public void AddLateListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Late.Add(msg, listener);

        public void RemoveLateListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Late.Remove(msg, listener);

        public void AddOnceListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Once.Add(msg, listener);

        public void RemoveOnceListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Once.Remove(msg, listener);
    }
}
