namespace Quillmoor;

/// <summary>Changed fields on their way to the server. A field that changes again before it is sent goes out once, with its last value.</summary>
internal sealed class ChangeQueue
{
    private readonly Dictionary<string, object?> soon = [];
    private readonly Dictionary<string, object?> later = [];

    /// <summary>What the next message carries. It stays until the message was accepted.</summary>
    public Dictionary<string, object?> Pending { get; } = [];

    public void Add(string key, object? value)
    {
        if (soon.ContainsKey(key))
            soon[key] = value;
        else
            later[key] = value;
    }

    public void AddSoon(string key, object? value)
    {
        later.Remove(key);
        soon[key] = value;
    }

    public void TakeSoon() => Take(soon);

    public void TakeLater() => Take(later);

    private void Take(Dictionary<string, object?> changes)
    {
        foreach (var (key, value) in changes)
            Pending[key] = value;
        changes.Clear();
    }
}
