namespace Quillmoor;

/// <summary>Reads a file with lines such as "key=value=value".</summary>
public sealed class KeyedLineFile : IDisposable
{
    private readonly List<string> lines = [];
    private readonly Dictionary<string, string[]> values = [];

    public KeyedLineFile(string path)
    {
        try
        {
            foreach (var line in File.ReadLines(path).Select(static line => line.Trim()))
            {
                lines.Add(line);
                var parts = line.Split('=');
                values.Add(parts[0], parts[1..]);
            }
        }
        catch (Exception e)
        {
            LogUtil.LogError(e);
            throw;
        }
    }

    public string[]? GetValues(string key) => values.GetValueOrDefault(key);

    public IEnumerable<string> GetLines() => lines;

    public void Dispose()
    {
        lines.Clear();
        values.Clear();
    }
}
