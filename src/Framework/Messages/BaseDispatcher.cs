namespace Quillmoor;

/// <summary>Base class of dispatchers. A dispatched message reaches its listeners immediately, inside the call.</summary>
/// <param name="isGuarded">True if the exception of a single listener is logged too. By default it reaches the sender.</param>
public abstract class BaseDispatcher<T, TKey>(bool isGuarded = false) : IListeners<TKey>, IDisposable
    where T : BaseDispatcher<T, TKey>, new()
    where TKey : notnull
{
    public static T Instance => GameRun.Current.Single<T>();

    public KeyedListenerTable<TKey> Listeners { get; } = new(isGuarded);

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
public abstract class BaseDispatcher<T, TKey, TParam>(bool isGuarded = false) : BaseDispatcher<T, TKey>(isGuarded), IListeners<TKey, TParam>
    where T : BaseDispatcher<T, TKey, TParam>, new()
    where TKey : notnull
{
    public void Dispatch(TKey key, TParam param = default!) => Listeners.Dispatch(key, param);
}

/// <summary>A dispatcher for messages that are declared as `Msg`.</summary>
public abstract class MsgDispatcher<T>(bool isGuarded = false) : BaseDispatcher<T, BaseMsg>(isGuarded), IMsgDispatcher where T : MsgDispatcher<T>, new()
{
    public void Dispatch<P>(Msg<P> msg, P param) => Listeners.Dispatch(msg, param);
}
