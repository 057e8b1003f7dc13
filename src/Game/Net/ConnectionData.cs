namespace Quillmoor;

/// <summary>A server address with the sum of its latest scores.</summary>
public sealed class ProxyUrl(string url)
{
    public string Url { get; } = url;

    public int Weight { get; set; }
}

/// <summary>The latest scores of an address. Stored in the settings.</summary>
public sealed class ConnectionData
{
    private const int HistoryLength = 10;

    public string? url;

    /// <summary>Number of scores that were removed from the front of the list.</summary>
    public int idx;

    public List<int>? sort = [];

    public int GetWeight() => (int)Math.Clamp(sort!.Sum(static score => (long)score), int.MinValue, int.MaxValue);

    /// <summary>Appends a score and returns the key under which it can be changed later.</summary>
    public int Add(int score)
    {
        sort!.Add(score);
        if (sort.Count > HistoryLength)
        {
            idx++;
            sort.RemoveAt(0);
        }
        return idx + sort.Count;
    }
}
