namespace Quillmoor;

/// <summary>The way into the code of a phone's own program, by name. A run that has one counts as running on a phone.</summary>
public interface INativeLayer : IOutlivesRestart
{
    static INativeLayer? Current => GameRun.Current.FindSingle<INativeLayer>();

    /// <summary>Calls a function of one of the sets that an iPhone's program offers.</summary>
    static object? CallFunction(string set, string method, params object?[] args) =>
        (Current ?? throw new NotImplementedException(method)).Call(set, method, args);

    /// <summary>Reads a static field of a class.</summary>
    object? GetStatic(string className, string field);

    /// <summary>Calls a method of an object, or a function that belongs to none. A call without a result answers null.</summary>
    object? Call(object? target, string method, params object?[] args);
}
