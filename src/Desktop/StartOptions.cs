using System.Globalization;
using System.Reflection;
using Quillmoor.LocalServer;
using SkiaSharp;

namespace Quillmoor.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed record StartOptions
{
    public const string Usage = """
        Options:
          --home <folder>            where your progress is kept
          --server <address>[,…]     another game server, ws://… or wss://…; of several the game takes the best
          --size <width>x<height>    the size of the window
          --mute                     no sound
          --dev                      a developer's build: all of the log, shorter waits, tools
          --set <name>=<value>       a build setting: isOpenCheckIn=true switches a feature on, canvas=memory draws without
                                     the graphics card, canvas=opengl with it, log=true shows all of the log
          --help                     this page
        """;

    private static readonly string[] Settings =
    [
        "canvas", "log", "weakNetwork", "useContentPath", "hotUpdateAssets", "updateRootUrl", "jsonViewer", "errorSearch",
        .. typeof(FeatureSwitch).GetProperties(BindingFlags.Public | BindingFlags.Static).Select(static feature => feature.Name),
    ];

    public string Home { get; private set; } = HomeFolder.Default;

    public bool Mute { get; private set; }

    public bool Help { get; private set; }

    public SKSizeI? Size { get; private set; }

    /// <summary>Named values for the game, "server" and "dev" among them.</summary>
    public Dictionary<string, string> Values { get; } = [];

    /// <summary>What cannot be understood, for the player to read; empty when all is well.</summary>
    public string Fault { get; private set; } = "";

    public static StartOptions Parse(string[] args)
    {
        var options = new StartOptions();
        for (var i = 0; i < args.Length && options.Fault.Length == 0; i++)
        {
            var understood = args[i] switch
            {
                "--help" or "-h" => options.Help = true,
                "--mute" => options.Mute = true,
                "--dev" => options.Values.TryAdd("dev", "true"),
                _ => i + 1 < args.Length && options.Take(args[i], args[++i]),
            };
            if (!understood)
                options.Fault = $"\"{args[i]}\" is not understood.\n{Usage}";
        }
        return options;
    }

    private bool Take(string name, string value)
    {
        switch (name)
        {
            case "--home" when value.Length > 0:
                Home = Path.GetFullPath(value);
                return true;
            case "--server" when value.Split(',').All(IsServer):
                Values["server"] = value;
                return true;
            case "--set" when value.IndexOf('=') is > 0 and var sign:
                return Set(value[..sign], value[(sign + 1)..]);
            case "--size" when value.Split('x') is [var width, var height] && Side(width) is { } w && Side(height) is { } h:
                Size = new SKSizeI(w, h);
                return true;
            default:
                return false;
        }
    }

    private bool Set(string name, string value)
    {
        Values[name] = value;
        if (!Settings.Contains(name))
            Fault = $"There is no setting \"{name}\", only {string.Join(", ", Settings)}.";
        return true;
    }

    private static bool IsServer(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "ws" or "wss";

    private static int? Side(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var side) && side is >= 100 and <= 16384 ? side : null;
}
