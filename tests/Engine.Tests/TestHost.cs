using Quillmoor.Engine;

namespace Quillmoor.Tests;

/// <summary>A game without a window, with a home folder of its own and repeatable random numbers.</summary>
internal static class TestHost
{
    public static HeadlessHost Create(string? home = null, string? content = null) => new(new RunOptions
    {
        HomeFolder = home ?? TemporaryFolder.Create(),
        ContentFolder = content ?? Path.Combine(AppContext.BaseDirectory, "content"),
        Mute = true,
        Seed = 1,
    });
}
