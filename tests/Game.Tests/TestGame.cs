using System.Globalization;
using Quillmoor.Engine;
using Quillmoor.Headless;

namespace Quillmoor.Tests;

/// <summary>Creates games without a window. Each has its own home folder and repeatable random numbers.</summary>
internal static class TestGame
{
    /// <summary>Creates a run in which the game is not started yet.</summary>
    public static HeadlessHost CreateRun(string? home = null, bool isDev = false, Network? network = null) => new(new RunOptions
    {
        HomeFolder = home ?? TemporaryFolder.Create(),
        Mute = true,
        Seed = 1,
        Network = network,
        Values = isDev ? new Dictionary<string, string> { ["dev"] = "true" } : new Dictionary<string, string>(),
    });

    /// <summary>Returns the highest balance that a text shows in the next seconds.</summary>
    public static double FindHighest(this HeadlessGame game, UIText balance, double seconds)
    {
        var highest = 0.0;
        game.Host.AdvanceUntil(() =>
        {
            highest = Math.Max(highest, double.Parse(balance.Text.Split(' ')[^1], CultureInfo.InvariantCulture));
            return false;
        }, seconds);
        return highest;
    }
}
