namespace Quillmoor;

/// <summary>Carries messages by key to their listeners, at once and on the caller's stack.</summary>
public abstract class BaseDispatcher<T, TKey, TParam> : IListeners<TKey, TParam>, IDisposable
    where T : BaseDispatcher<T, TKey, TParam>, new()
    where TKey : notnull
{
    public static T Instance => GameRun.Current.Single<T>();

    public KeyedListenerTable<TKey> Listeners { get; } = new();

    public virtual void Dispatch(TKey key, TParam param = default!) => Listeners.Dispatch(key, param);

    public void Clear() => Listeners.Clear();

    public void Dispose()
    {
        if (GameRun.Current.FindSingle<T>() == this)
            GameRun.Current.SetSingle<T>(null);
        Clear();
        GC.SuppressFinalize(this);
    }
}
