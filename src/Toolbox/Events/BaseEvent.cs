namespace Quillmoor;

/// <summary>An event of an <see cref="EventNode"/>.</summary>
public class BaseEvent(string name)
{
    public string Name { get; } = name;

    public bool IsConsumed { get; private set; }

    /// <summary>Stops the event, so that the remaining listeners are not called.</summary>
    public void Consume() => IsConsumed = true;
}

public sealed class ValueEvent<T>(string name, T value) : BaseEvent(name)
{
    public T Value { get; } = value;
}
