using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Quillmoor.Engine;

namespace Quillmoor.Bench;

/// <summary>
/// Makes the program that players get and starts it as they do: the time to its first picture and to its main screen, and the memory
/// that it takes there. What is built for developers compiles itself while it starts and takes a fifth longer.
/// </summary>
internal static partial class StartBench
{
    private const int SettleTime = 5000;
    private const int Limit = 60000;

    public static void Run(Dictionary<string, string> values)
    {
        var program = Publish();
        var home = TemporaryFolder.Create();
        var start = Stopwatch.GetTimestamp();
        var options = values.SelectMany(static value => (string[])["--set", $"{value.Key}={value.Value}"]);
        using var game = Process.Start(new ProcessStartInfo(program, ["--home", home, "--mute", .. options])
        {
            RedirectStandardOutput = true,
        })!;
        using var limit = new CancellationTokenSource(Limit);
        using var end = limit.Token.Register(game.Kill);
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (FirstPicture().Match(line) is { Success: true } found)
                Figure.Print("start.picture", double.Parse(found.Groups[1].Value, CultureInfo.InvariantCulture), "ms");
            if (!line.Contains("[MainScene]ShowScene"))
                continue;
            Figure.Print("start.lobby", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
            game.WaitForExit(SettleTime);
            game.Refresh();
            Figure.Print("memory", game.WorkingSet64 / 1048576.0, "MB");
            game.Kill();
        }
        game.WaitForExit();
        if (game.ExitCode == 1)
            throw new NoDisplayException("");
    }

    private static string Publish()
    {
        var root = Path.GetFullPath("../../../../../", AppContext.BaseDirectory);
        var system = (OperatingSystem.IsWindows() ? "win-" : OperatingSystem.IsMacOS() ? "osx-" : "linux-") + RuntimeInformation.OSArchitecture.ToString().ToLowerInvariant();
        string[] order = ["publish", Path.Combine(root, "src", "Desktop"), "-p:PublishProfile=player", "-r", system];
        using var publish = Process.Start(new ProcessStartInfo("dotnet", order) { RedirectStandardOutput = true })!;
        var output = publish.StandardOutput.ReadToEnd();
        publish.WaitForExit();
        return publish.ExitCode == 0
            ? Path.Combine(root, "artifacts", system, OperatingSystem.IsWindows() ? "Quillmoor.exe" : "Quillmoor")
            : throw new InvalidOperationException(output);
    }

    [GeneratedRegex(@"First picture after (\d+) ms")]
    private static partial Regex FirstPicture();
}
