namespace Quillmoor;

/// <summary>An object with listeners by key. <see cref="ListenerExtensions"/> adds and removes them.</summary>
public interface IListeners<TKey> where TKey : notnull
{
    KeyedListenerTable<TKey> Listeners { get; }
}

/// <summary>All keys have the same type of payload.</summary>
public interface IListeners<TKey, TParam> : IListeners<TKey> where TKey : notnull;

/// <summary>
/// Listeners by key. They are called in this order: priority, normal, late, once. Each dispatcher has a table. A table can also be used without
/// a dispatcher.
/// </summary>
/// <param name="isGuarded">True if the exception of a single listener is logged too. By default it reaches the sender.</param>
public sealed class KeyedListenerTable<TKey>(bool isGuarded = false) : IListeners<TKey, object?> where TKey : notnull
{
    KeyedListenerTable<TKey> IListeners<TKey>.Listeners => this;

    internal ListenerTable<TKey> Priority { get; } = new(isGuarded);

    internal ListenerTable<TKey> Normal { get; } = new(isGuarded);

    internal ListenerTable<TKey> Late { get; } = new(isGuarded);

    internal ListenerTable<TKey> Once { get; } = new(isGuarded);

    /// <summary>Returns true if the key has a listener. Can be called from any thread.</summary>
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
/// Adds and removes listeners, with or without a parameter. A listener that is added twice is called twice. Removing it once leaves the other.
/// </summary>
public static class ListenerExtensions
{
    extension<TKey>(IListeners<TKey> dispatcher) where TKey : notnull
    {
        /// <summary>Returns true if the key has a listener. Can be called from any thread.</summary>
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
