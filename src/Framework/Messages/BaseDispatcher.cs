namespace Quillmoor;

/// <summary>Carries messages by key to their listeners, at once and on the caller's stack.</summary>
public abstract class BaseDispatcher<T, Msg, Param> : IListeners<Msg, Param>, IDisposable
    where T : BaseDispatcher<T, Msg, Param>, new()
    where Msg : notnull
{
    public static T Instance => GameRun.Current.Single<T>();

    public KeyedListenerTable<Msg, Param> Listeners { get; } = new();

    public virtual void Dispatch(Msg msg, Param param = default!) => Listeners.Dispatch(msg, param);

    public void Clear() => Listeners.Clear();

    public void Dispose()
    {
        if (GameRun.Current.FindSingle<T>() == this)
            GameRun.Current.SetSingle<T>(null);
        Clear();
        GC.SuppressFinalize(this);
    }
}
