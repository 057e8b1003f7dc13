using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>A callback that does not keep its target alive.</summary>
public sealed class WeakHandler<T>
{
    // Holds each callback for as long as its key lives, and no longer.
    private readonly ConditionalWeakTable<object, Action<T>> callbacks = [];
    private readonly WeakReference<object> key;
    private readonly object? kept;

    public WeakHandler(Action<T> callback)
    {
        // A static method has no target that could die; the callback stands for it.
        kept = callback.Target == null ? callback : null;
        key = new WeakReference<object>(callback.Target ?? callback);
        callbacks.Add(callback.Target ?? callback, callback);
    }

    public bool IsDead => Callback == null;

    private Action<T>? Callback =>
        key.TryGetTarget(out var alive) && callbacks.TryGetValue(kept ?? alive, out var callback) ? callback : null;

    public bool Matches(Action<T> callback) => Callback == callback;

    public void Invoke(T argument) => Callback?.Invoke(argument);
}
