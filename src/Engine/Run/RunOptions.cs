namespace Quillmoor.Engine;

/// <summary>What a game is started with.</summary>
public sealed record RunOptions
{
    /// <summary>The folder with pictures, layouts, sounds and tables.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The folder in which this player's files lie.</summary>
    public required string HomeFolder { get; init; }

    public bool Mute { get; init; }

    /// <summary>Where a game in a window writes its log.</summary>
    public TextWriter Console { get; init; } = System.Console.Out;

    /// <summary>Receives each log entry from the start on, on the thread that wrote it.</summary>
    public Action<LogEntry>? Logged { get; init; }

    /// <summary>Fixes the random numbers, so that a run can be repeated.</summary>
    public int? Seed { get; init; }

    /// <summary>Replaces sockets and web requests, for a game whose server runs in the same process.</summary>
    public Network? Network { get; init; }

    /// <summary>Named values of the command line ("--set name=value").</summary>
    public IReadOnlyDictionary<string, string> Values { get; init; } = new Dictionary<string, string>();

    /// <summary>A named value that is "true" or "false".</summary>
    public bool Flag(string name, bool otherwise) => Values.TryGetValue(name, out var text) && bool.TryParse(text, out var isOn) ? isOn : otherwise;
}
