namespace Quillmoor;

/// <summary>An event with weak references to its listeners. The last listener is called first.</summary>
public sealed class WeakEvent<T>
{
    private readonly List<WeakHandler<T>> handlers = [];
    private int calls;

    /// <summary>The number of listeners. Those whose target has been garbage collected are counted until the next call.</summary>
    public int Count => handlers.Count;

    public void AddHandler(Action<T> callback) => handlers.Add(new WeakHandler<T>(callback));

    /// <summary>Removes all registrations of a callback.</summary>
    public void RemoveHandler(Action<T> callback)
    {
        foreach (var handler in handlers)
        {
            if (handler.Matches(callback))
                handler.Release();
        }
        RemoveDead();
    }

    public void Clear()
    {
        handlers.ForEach(static handler => handler.Release());
        RemoveDead();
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
            RemoveDead();
        }
    }

    /// <summary>Removes dead handlers, unless an event is being dispatched.</summary>
    private void RemoveDead()
    {
        if (calls == 0)
            handlers.RemoveAll(static handler => handler.IsDead);
    }
}
