using System.Diagnostics;
using Quillmoor.Bench;
using Quillmoor.Engine;

// Prints one line for each measurement: name, value, unit. Arguments select measurements by the beginning of their names. "canvas=opengl" is passed
// to the game.
(string Name, Action<Dictionary<string, string>> Run)[] benches =
[
    ("frame.busy", FrameBench.Busy),
    ("frame.rest", FrameBench.Play),
    ("frame.play", FrameBench.Play),
    ("wait", FrameBench.Play),
    ("collections.rest", FrameBench.Play),
    ("start", StartBench.Run),
    ("memory", StartBench.Run),
    ("server", static _ => ServerBench.Run()),
];

var values = args.Where(static arg => arg.Contains('=')).Select(static arg => arg.Split('=', 2)).ToDictionary(static pair => pair[0], static pair => pair[1]);
var names = args.Where(static arg => !arg.Contains('=')).ToArray();
Figure.SilenceTheRest();
try
{
    var wanted = benches.Where(bench => names.Length == 0 || names.Any(name => bench.Name.StartsWith(name) || name.StartsWith(bench.Name)));
    foreach (var run in wanted.Select(bench => bench.Run).Distinct().ToArray())
        run(values);
    return 0;
}
catch (NoDisplayException) when (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") == null)
{
    // There is no display. Runs the program again on a virtual one.
    using var again = Process.Start("xvfb-run", ["-a", "-s", "-screen 0 1280x1400x24 -noreset", Environment.ProcessPath!, .. args]);
    again.WaitForExit();
    return again.ExitCode;
}
