namespace Quillmoor.Engine;

/// <summary>The options of a game.</summary>
public sealed record RunOptions
{
    /// <summary>Folder with images, layouts, sounds and tables.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Folder with the player's data.</summary>
    public required string HomeFolder { get; init; }

    public bool Mute { get; init; }

    /// <summary>Output for the log of a game in a window.</summary>
    public TextWriter Console { get; init; } = System.Console.Out;

    /// <summary>Receives each log entry from the start on, on the thread that wrote it.</summary>
    public Action<LogEntry>? Logged { get; init; }

    /// <summary>Fixed seed for random numbers, so that a game is reproducible.</summary>
    public int? Seed { get; init; }

    /// <summary>Replaces sockets and web requests, for a server in the same process.</summary>
    public Network? Network { get; init; }

    /// <summary>Named values of the command line ("--set name=value").</summary>
    public IReadOnlyDictionary<string, string> Values { get; init; } = new Dictionary<string, string>();

    /// <summary>Returns a value that is "true" or "false", or the default if it is not set.</summary>
    public bool Flag(string name, bool otherwise) => Values.TryGetValue(name, out var text) && bool.TryParse(text, out var isOn) ? isOn : otherwise;
}
