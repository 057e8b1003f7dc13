namespace Quillmoor;

/// <summary>Callbacks that do not keep their targets alive. The one added last is called first.</summary>
public sealed class WeakEvent<T>
{
    private readonly List<WeakHandler<T>> handlers = [];

    /// <summary>Dead ones count until the next call.</summary>
    public int Count => handlers.Count;

    public void AddHandler(Action<T> callback) => handlers.Add(new WeakHandler<T>(callback));

    /// <summary>Removes the callback as often as it was added.</summary>
    public void RemoveHandler(Action<T> callback) => handlers.RemoveAll(handler => handler.Matches(callback));

    public void Clear() => handlers.Clear();

    public void Invoke(T argument)
    {
        for (var i = handlers.Count - 1; i >= 0; i--)
        {
            // A callback may have removed others.
            if (i >= handlers.Count)
                continue;
            if (handlers[i].IsDead)
                handlers.RemoveAt(i);
            else
                handlers[i].Invoke(argument);
        }
    }
}
