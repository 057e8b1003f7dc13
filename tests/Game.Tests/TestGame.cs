using Quillmoor.Engine;

namespace Quillmoor.Tests;

/// <summary>Games without a window, each with a home folder of its own and repeatable random numbers.</summary>
internal static class TestGame
{
    /// <summary>A run in which nothing is started yet.</summary>
    public static HeadlessHost CreateRun(string? home = null, bool isDev = false, Network? network = null) => new(new RunOptions
    {
        HomeFolder = home ?? TemporaryFolder.Create(),
        Mute = true,
        Seed = 1,
        Network = network,
        Values = isDev ? new Dictionary<string, string> { ["dev"] = "true" } : new Dictionary<string, string>(),
    });
}
