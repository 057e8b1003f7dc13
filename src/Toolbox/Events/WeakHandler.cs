using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>A weak reference to a callback and its target.</summary>
public sealed class WeakHandler<T>
{
    // Keeps the callback alive exactly as long as its target.
    private readonly ConditionalWeakTable<object, Action<T>> callbacks = [];
    private readonly WeakReference<object?> target;

    // A static method has no target, so a normal reference is enough.
    private Action<T>? staticCallback;

    public WeakHandler(Action<T> callback)
    {
        target = new WeakReference<object?>(callback.Target);
        if (callback.Target is { } alive)
            callbacks.Add(alive, callback);
        else
            staticCallback = callback;
    }

    public bool IsDead => Callback == null;

    private Action<T>? Callback =>
        staticCallback ?? (target.TryGetTarget(out var alive) && callbacks.TryGetValue(alive, out var callback) ? callback : null);

    public bool Matches(Action<T> callback) => Callback == callback;

    public void Invoke(T argument) => Callback?.Invoke(argument);

    /// <summary>Releases the callback.</summary>
    public void Release()
    {
        callbacks.Clear();
        staticCallback = null;
    }
}
