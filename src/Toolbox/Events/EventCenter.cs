namespace Quillmoor;

/// <summary>Dispatches events with a number and up to four arguments. Listeners must have the same parameters as the event.</summary>
public abstract class EventCenter<TCenter> : IDisposable where TCenter : EventCenter<TCenter>, new()
{
    private readonly ListenerTable<int> listeners = new();

    public static TCenter Instance => GameRun.Current.Single<TCenter>();

    public void AddListener(int id, Delegate listener) => listeners.Add(id, listener);

    public void RemoveListener(int id, Delegate listener) => listeners.Remove(id, listener);

    public void AddListener(int id, Action listener) => AddListener(id, (Delegate)listener);

    public void AddListener<A>(int id, Action<A> listener) => AddListener(id, (Delegate)listener);

    public void AddListener<A, B>(int id, Action<A, B> listener) => AddListener(id, (Delegate)listener);

    public void AddListener<A, B, C>(int id, Action<A, B, C> listener) => AddListener(id, (Delegate)listener);

    public void AddListener<A, B, C, D>(int id, Action<A, B, C, D> listener) => AddListener(id, (Delegate)listener);

    public void RemoveListener(int id, Action listener) => RemoveListener(id, (Delegate)listener);

    public void RemoveListener<A>(int id, Action<A> listener) => RemoveListener(id, (Delegate)listener);

    public void RemoveListener<A, B>(int id, Action<A, B> listener) => RemoveListener(id, (Delegate)listener);

    public void RemoveListener<A, B, C>(int id, Action<A, B, C> listener) => RemoveListener(id, (Delegate)listener);

    public void RemoveListener<A, B, C, D>(int id, Action<A, B, C, D> listener) => RemoveListener(id, (Delegate)listener);

    public IReadOnlyList<Delegate>? GetListeners(int id) => listeners.Get(id);

    public void Dispatch(int id) => listeners.Call(id, 0, static (listener, _) => ((Action)listener)());

    public void Dispatch<A>(int id, A first) => listeners.Call(id, first, static (listener, a) => ((Action<A>)listener)(a));

    public void Dispatch<A, B>(int id, A first, B second) =>
        listeners.Call(id, (first, second), static (listener, all) => ((Action<A, B>)listener)(all.first, all.second));

    public void Dispatch<A, B, C>(int id, A first, B second, C third) => listeners.Call(
        id, (first, second, third), static (listener, all) => ((Action<A, B, C>)listener)(all.first, all.second, all.third));

    public void Dispatch<A, B, C, D>(int id, A first, B second, C third, D fourth) => listeners.Call(
        id, (first, second, third, fourth),
        static (listener, all) => ((Action<A, B, C, D>)listener)(all.first, all.second, all.third, all.fourth));

    public void Dispose()
    {
        if (GameRun.Current.FindSingle<TCenter>() == this)
            GameRun.Current.SetSingle<TCenter>(null);
        listeners.Clear();
        GC.SuppressFinalize(this);
    }
}
