namespace Quillmoor;

/// <summary>Callbacks that do not keep their targets alive. The one added last is called first.</summary>
public sealed class WeakEvent<T>
{
    private readonly List<WeakHandler<T>> handlers = [];
    private int calls;

    /// <summary>Dead ones count until the next call.</summary>
    public int Count => handlers.Count;

    public void AddHandler(Action<T> callback) => handlers.Add(new WeakHandler<T>(callback));

    /// <summary>Removes the callback as often as it was added.</summary>
    public void RemoveHandler(Action<T> callback)
    {
        foreach (var handler in handlers)
        {
            if (handler.Matches(callback))
                handler.Drop();
        }
        Sweep();
    }

    public void Clear()
    {
        handlers.ForEach(static handler => handler.Drop());
        Sweep();
    }

    public void Invoke(T argument)
    {
        calls++;
        try
        {
            for (var i = handlers.Count - 1; i >= 0; i--)
                handlers[i].Invoke(argument);
        }
        finally
        {
            calls--;
            Sweep();
        }
    }

    /// <summary>While a call runs, nobody changes places.</summary>
    private void Sweep()
    {
        if (calls == 0)
            handlers.RemoveAll(static handler => handler.IsDead);
    }
}
