namespace Quillmoor;

/// <summary>Carries the messages of the tables to whoever listens.</summary>
public interface IMsgDispatcher
{
    KeyedListenerTable<uint> Listeners { get; }

    void Dispatch<P>(Msg<P> msg, P param);
}

/// <summary>The listeners of messages: each takes the payload or nothing. See <see cref="ListenerExtensions"/> for how they come and go.</summary>
public static class MsgListenerExtensions
{
    extension(IMsgDispatcher dispatcher)
    {
        /// <summary>Whether anyone listens; any thread may ask.</summary>
        public bool HasListener(BaseMsg msg) => dispatcher.Listeners.HasKey(msg.Id);

        public void Dispatch(Msg msg) => dispatcher.Dispatch(msg, default);

        public void AddPriorityListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Priority.Add(msg.Id, listener);

        public void AddPriorityListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Priority.Add(msg.Id, listener);

        public void RemovePriorityListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Priority.Remove(msg.Id, listener);

        public void RemovePriorityListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Priority.Remove(msg.Id, listener);

        public void AddListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Normal.Add(msg.Id, listener);

        public void AddListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Normal.Add(msg.Id, listener);

        public void RemoveListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Normal.Remove(msg.Id, listener);

        public void RemoveListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Normal.Remove(msg.Id, listener);

        public void AddLateListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Late.Add(msg.Id, listener);

        public void AddLateListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Late.Add(msg.Id, listener);

        public void RemoveLateListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Late.Remove(msg.Id, listener);

        public void RemoveLateListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Late.Remove(msg.Id, listener);

        public void AddOnceListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Once.Add(msg.Id, listener);

        public void AddOnceListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Once.Add(msg.Id, listener);

        public void RemoveOnceListener<P>(Msg<P> msg, Action<P> listener) => dispatcher.Listeners.Once.Remove(msg.Id, listener);

        public void RemoveOnceListener(BaseMsg msg, Action listener) => dispatcher.Listeners.Once.Remove(msg.Id, listener);
    }
}
