namespace Quillmoor;

/// <summary>A value with a callback for changes.</summary>
public sealed class BindableValue<T>(T data = default!, Action<T, T>? onDataChanged = null)
{
    /// <summary>Called with the old and the new value.</summary>
    public Action<T, T>? OnDataChanged { get; set; } = onDataChanged;

    public T Value
    {
        get => data;
        set
        {
            if (EqualityComparer<T>.Default.Equals(data, value))
                return;
            var before = data;
            data = value;
            Notify(before, value);
        }
    }

    public void SetValueWithoutNotify(T value) => data = value;

    public void Refresh() => Notify(data, data);

    public override string ToString() => data?.ToString() ?? "null";

    private void Notify(T before, T now) => OnDataChanged?.Invoke(before, now);
}
