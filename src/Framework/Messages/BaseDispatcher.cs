namespace Quillmoor;

/// <summary>Base class of dispatchers. A dispatched message reaches its listeners immediately, inside the call.</summary>
public abstract class BaseDispatcher<T, TKey> : IListeners<TKey>, IDisposable
    where T : BaseDispatcher<T, TKey>, new()
    where TKey : notnull
{
    public static T Instance => GameRun.Current.Single<T>();

    public KeyedListenerTable<TKey> Listeners { get; } = new();

    public void Clear() => Listeners.Clear();

    public void Dispose()
    {
        if (GameRun.Current.FindSingle<T>() == this)
            GameRun.Current.SetSingle<T>(null);
        Clear();
        GC.SuppressFinalize(this);
    }
}

/// <summary>A dispatcher with keys as messages. All messages have the same type of payload.</summary>
public abstract class BaseDispatcher<T, TKey, TParam> : BaseDispatcher<T, TKey>, IListeners<TKey, TParam>
    where T : BaseDispatcher<T, TKey, TParam>, new()
    where TKey : notnull
{
    public void Dispatch(TKey key, TParam param = default!) => Listeners.Dispatch(key, param);
}

/// <summary>A dispatcher for messages that are declared as `Msg`.</summary>
public abstract class MsgDispatcher<T> : BaseDispatcher<T, BaseMsg>, IMsgDispatcher where T : MsgDispatcher<T>, new()
{
    public virtual void Dispatch<P>(Msg<P> msg, P param) => Listeners.Dispatch(msg, param);
}

/// <summary>Logs the exceptions of all listeners, even of a single one. The sender always continues.</summary>
public abstract class SafeMsgDispatcher<T> : MsgDispatcher<T> where T : SafeMsgDispatcher<T>, new()
{
    public override void Dispatch<P>(Msg<P> msg, P param) => GameRun.Current.Guard(() => base.Dispatch(msg, param), typeof(T).Name);
}
