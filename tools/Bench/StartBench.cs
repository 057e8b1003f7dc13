/*
 * Publishes the desktop program once, then starts it five times in a row, each time with a new
 * home folder, and prints the medians. Start follows the game's standard output line by line: one
 * line carries the time of the first picture, another shows that the main screen is there. It then
 * reads the memory and kills the game, which ends the output and so the loop.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Quillmoor.Engine;

namespace Quillmoor.Bench;

/// <summary>
/// Publishes the release build and starts it several times. Measures the time to the first frame and to the main screen, and the memory used there. A
/// debug build would take a fifth longer.
/// </summary>
internal static partial class StartBench
{
    private const int Starts = 5;
    private const int SettleTime = 5000;
    /// <summary>
    /// Milliseconds for a whole start, including the settling. After that the game is killed.
    /// </summary>
    private const int Limit = 60000;

    public static void Run(Dictionary<string, string> values)
    {
        var program = Publish();
        string[] options = ["--mute", "--set", "log=true", .. values.SelectMany(static value => (string[])["--set", $"{value.Key}={value.Value}"])];
        // ToArray runs the starts here, once. Without it, each of the three medians would start
        // the game again.
        var starts = Enumerable.Range(0, Starts).Select(_ => Start(program, options)).ToArray();
        Figure.PrintMedian("start.picture", starts.Select(static start => start.Picture), "ms");
        Figure.PrintMedian("start.lobby", starts.Select(static start => start.Lobby), "ms");
        Figure.PrintMedian("memory", starts.Select(static start => start.Memory), "MB");
    }

    /// <summary>Measures the first start of a new player.</summary>
    private static (double Picture, double Lobby, double Memory) Start(string program, string[] options)
    {
        // A value stays NaN if its line never appears.
        var (picture, lobby, memory) = (double.NaN, double.NaN, double.NaN);
        var start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(program, ["--home", TemporaryFolder.Create(), .. options]) { RedirectStandardOutput = true })!;
        using var limit = new CancellationTokenSource(Limit);
        using var end = limit.Token.Register(game.Kill);
        while (game.StandardOutput.ReadLine() is { } line)
        {
            // The game reports this time itself, while the lobby time is taken here and includes
            // creating the process.
            if (FirstPicture().Match(line) is { Success: true } found)
                picture = double.Parse(found.Groups[1].Value, CultureInfo.InvariantCulture);
            if (!line.Contains("[MainScene]ShowScene"))
                continue;
            lobby = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            game.WaitForExit(SettleTime);
            // Process keeps the values it has read, so the memory must be refreshed after the
            // wait.
            game.Refresh();
            memory = game.WorkingSet64 / 1048576.0;
            game.Kill();
        }
        game.WaitForExit();
        // Only code 1 counts as a missing display. A killed game ends with another code.
        return game.ExitCode == 1 ? throw new NoDisplayException("") : (picture, lobby, memory);
    }

    private static string Publish()
    {
        // Five levels up lead from a build folder such as tools/Bench/bin/Release/(framework) to
        // the root.
        var root = Path.GetFullPath("../../../../../", AppContext.BaseDirectory);
        var system = (OperatingSystem.IsWindows() ? "win-" : OperatingSystem.IsMacOS() ? "osx-" : "linux-") + RuntimeInformation.OSArchitecture.ToString().ToLowerInvariant();
        string[] order = ["publish", Path.Combine(root, "src", "Desktop"), "-p:PublishProfile=player", "-r", system];
        using var publish = Process.Start(new ProcessStartInfo("dotnet", order) { RedirectStandardOutput = true })!;
        // Read before waiting, because a full pipe would block the publishing.
        var output = publish.StandardOutput.ReadToEnd();
        publish.WaitForExit();
        return publish.ExitCode == 0
            ? Path.Combine(root, "artifacts", system, OperatingSystem.IsWindows() ? "Quillmoor.exe" : "Quillmoor")
            : throw new InvalidOperationException(output);
    }

    [GeneratedRegex(@"First picture after (\d+) ms")]
    private static partial Regex FirstPicture();
}
