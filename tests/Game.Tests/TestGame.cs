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

    public static IEnumerable<string> Texts(this HeadlessHost host) => host.Lines.Select(static line => line.Message);

    public static IEnumerable<string> Errors(this HeadlessHost host) =>
        host.Lines.Where(static line => line.Kind is LogKind.Error or LogKind.Exception).Select(static line => line.Message);
}
