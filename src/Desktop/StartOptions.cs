using System.Globalization;
using System.Reflection;
using Quillmoor.LocalServer;
using SkiaSharp;

namespace Quillmoor.Desktop;

/// <summary>The options of the command line.</summary>
internal sealed record StartOptions
{
    public const string Usage = """
        Options:
          --home <folder>            saves your progress in this folder
          --server <address>[,…]     connects to another game server, ws://… or wss://…
          --size <width>x<height>    sets the size of the window
          --mute                     turns off the sound
          --dev                      runs a debug build with the complete log, shorter waits and developers' tools
          --set <name>=<value>       changes a build setting: isOpenCheckIn=true turns on a feature, canvas=memory does not
                                     use the graphics card, canvas=opengl always uses it, log=true prints the complete log
          --help                     shows this help
        """;

    private const int MinSide = 100;
    private const int MaxSide = 16384;
    private static readonly string[] Switch = ["true", "false"];
    private static readonly string[] Anything = [];

    /// <summary>The names that "--set" accepts, with their valid values: all feature switches and the settings below.</summary>
    private static readonly Dictionary<string, string[]> Settings = new(
        typeof(FeatureSwitch).GetProperties(BindingFlags.Public | BindingFlags.Static).Select(static feature => KeyValuePair.Create(feature.Name, Switch)))
    {
        ["canvas"] = ["opengl", "memory"],
        ["log"] = Switch,
        ["weakNetwork"] = Switch,
        ["useContentPath"] = Switch,
        ["hotUpdateAssets"] = Switch,
        ["updateRootUrl"] = Anything,
        ["jsonViewer"] = Anything,
        ["errorSearch"] = Anything,
    };

    public string Home { get; private set; } = HomeFolder.Default;

    public bool Mute { get; private set; }

    public bool Help { get; private set; }

    public SKSizeI? Size { get; private set; }

    /// <summary>Build settings for the game. Also contains "server" and "dev".</summary>
    public Dictionary<string, string> Values { get; } = [];

    /// <summary>The error message for an invalid command line, or an empty text.</summary>
    public string Fault { get; private set; } = "";

    public static StartOptions Parse(string[] args)
    {
        var options = new StartOptions();
        for (var i = 0; i < args.Length && options.Fault.Length == 0; i++)
        {
            var name = args[i];
            var understood = name switch
            {
                "--help" or "-h" => options.Help = true,
                "--mute" => options.Mute = true,
                "--dev" => options.Values.TryAdd("dev", "true"),
                _ => options.TryRead(name, i + 1 < args.Length ? args[++i] : ""),
            };
            if (!understood && options.Fault.Length == 0)
                options.Fault = $"Unknown option \"{name}\".\n{Usage}";
        }
        return options;
    }

    private bool TryRead(string name, string value)
    {
        switch (name)
        {
            case "--home" when value.Length > 0 && value[0] != '-':
                Home = Path.GetFullPath(value);
                return true;
            case "--server" when value.Split(',').All(IsServer):
                Values["server"] = value;
                return true;
            case "--set" when value.IndexOf('=') is > 0 and var sign:
                Set(value[..sign], value[(sign + 1)..]);
                return true;
            case "--size" when value.Split('x') is [var width, var height] && Side(width) is { } w && Side(height) is { } h:
                Size = new SKSizeI(w, h);
                return true;
        }
        var needed = name switch
        {
            "--home" => "a folder",
            "--server" => "an address such as ws://127.0.0.1:8066/",
            "--set" => "a name and a value, such as isOpenCheckIn=true",
            "--size" => $"a width and a height from {MinSide} to {MaxSide}, such as 720x1280",
            _ => "",
        };
        if (needed.Length > 0)
            Fault = $"{name} needs {needed}{(value.Length > 0 ? $", not \"{value}\"" : "")}.";
        return false;
    }

    private void Set(string name, string value)
    {
        Values[name] = value;
        if (!Settings.TryGetValue(name, out var values))
            Fault = $"Unknown setting \"{name}\". The settings are {string.Join(", ", Settings.Keys)}.";
        else if (values.Length > 0 && !values.Contains(value))
            Fault = $"The setting {name} must be {string.Join(" or ", values)}, not \"{value}\".";
    }

    private static bool IsServer(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "ws" or "wss";

    private static int? Side(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var side) && side is >= MinSide and <= MaxSide ? side : null;
}
