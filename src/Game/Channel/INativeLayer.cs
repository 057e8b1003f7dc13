namespace Quillmoor;

/// <summary>Calls the native code of a phone app by name. It exists only on a phone.</summary>
public interface INativeLayer : IOutlivesRestart
{
    static INativeLayer? Current => GameRun.Current.FindSingle<INativeLayer>();

    /// <summary>Calls a native function of the iOS app. <paramref name="set"/> is the group that it belongs to.</summary>
    static object? CallFunction(string set, string method, params object?[] args) =>
        (Current ?? throw new NotImplementedException(method)).Call(set, method, args);

    /// <summary>Returns the value of a static field.</summary>
    object? GetStatic(string className, string field);

    /// <summary>Calls a method of <paramref name="target"/>, or a global function if it is null. Returns null if there is no result.</summary>
    object? Call(object? target, string method, params object?[] args);
}
