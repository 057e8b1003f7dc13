namespace Quillmoor;

/// <summary>What an <see cref="EventNode"/> tells its listeners.</summary>
public class BaseEvent(string name)
{
    public string Name { get; } = name;

    public bool IsConsumed { get; private set; }

    /// <summary>Keeps the event from the listeners that come after.</summary>
    public void Consume() => IsConsumed = true;
}

/// <summary>An event that brings a value along.</summary>
public sealed class ValueEvent<T>(string name, T value) : BaseEvent(name)
{
    public T Value { get; } = value;
}
