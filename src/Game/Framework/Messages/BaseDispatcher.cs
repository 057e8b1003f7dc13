namespace Quillmoor;

/// <summary>Carries messages by key to their listeners, at once and on the caller's stack: first the priority ones, then the normal, late and once ones.</summary>
public abstract class BaseDispatcher<T, Msg, Param> : IDisposable where T : BaseDispatcher<T, Msg, Param>, new() where Msg : notnull
{
    private readonly ListenerTable<Msg, Param> priority = new();
    private readonly ListenerTable<Msg, Param> normal = new();
    private readonly ListenerTable<Msg, Param> late = new();
    private readonly ListenerTable<Msg, Param> once = new();

    public static T Instance => GameRun.Current.Single<T>();

    public void AddPriorityListener(Msg msg, Action<Param> listener) => priority.Add(msg, listener);

    public void AddPriorityListener(Msg msg, Action listener) => priority.Add(msg, listener);

    public void RemovePriorityListener(Msg msg, Action<Param> listener) => priority.Remove(msg, listener);

    public void RemovePriorityListener(Msg msg, Action listener) => priority.Remove(msg, listener);

    public void AddListener(Msg msg, Action<Param> listener) => normal.Add(msg, listener);

    public void AddListener(Msg msg, Action listener) => normal.Add(msg, listener);

    public void RemoveListener(Msg msg, Action<Param> listener) => normal.Remove(msg, listener);

    public void RemoveListener(Msg msg, Action listener) => normal.Remove(msg, listener);

    public void AddLateListener(Msg msg, Action<Param> listener) => late.Add(msg, listener);

    public void AddLateListener(Msg msg, Action listener) => late.Add(msg, listener);

    public void RemoveLateListener(Msg msg, Action<Param> listener) => late.Remove(msg, listener);

    public void RemoveLateListener(Msg msg, Action listener) => late.Remove(msg, listener);

    public void AddOnceListener(Msg msg, Action<Param> listener) => once.Add(msg, listener);

    public void AddOnceListener(Msg msg, Action listener) => once.Add(msg, listener);

    public void RemoveOnceListener(Msg msg, Action<Param> listener) => once.Remove(msg, listener);

    public void RemoveOnceListener(Msg msg, Action listener) => once.Remove(msg, listener);

    public bool HasListener(Msg msg) => priority.HasKey(msg) || normal.HasKey(msg) || late.HasKey(msg) || once.HasKey(msg);

    public void Dispatch(Msg msg, Param param = default!)
    {
        priority.Call(msg, param);
        normal.Call(msg, param);
        late.Call(msg, param);
        once.Call(msg, param);
        once.Drop(msg);
    }

    public void Clear()
    {
        priority.Clear();
        normal.Clear();
        late.Clear();
        once.Clear();
    }

    public void Dispose()
    {
        if (GameRun.Current.FindSingle<T>() == this)
            GameRun.Current.SetSingle<T>(null);
        Clear();
        GC.SuppressFinalize(this);
    }
}
