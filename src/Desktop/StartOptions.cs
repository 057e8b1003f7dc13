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
          --home <folder>            where your progress is kept
          --server <address>[,…]     another game server, ws://… or wss://…; of several the game takes the best
          --size <width>x<height>    the size of the window
          --mute                     no sound
          --dev                      a developer's build: all of the log, shorter waits, tools
          --set <name>=<value>       a build setting: isOpenCheckIn=true switches a feature on, canvas=memory draws without
                                     the graphics card, canvas=opengl with it, log=true shows all of the log
          --help                     this page
        """;

    private const int MinSide = 100;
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
                _ => options.Take(name, i + 1 < args.Length ? args[++i] : ""),
            };
            if (!understood && options.Fault.Length == 0)
                options.Fault = $"\"{name}\" is not understood.\n{Usage}";
        }
        return options;
    }

    private bool Take(string name, string value)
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
            "--size" => $"a width and a height of at least {MinSide}, such as 720x1280",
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
            Fault = $"There is no setting \"{name}\", only {string.Join(", ", Settings.Keys)}.";
        else if (values.Length > 0 && !values.Contains(value))
            Fault = $"The setting {name} is {string.Join(" or ", values)}, not \"{value}\".";
    }

    private static bool IsServer(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "ws" or "wss";

    private static int? Side(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var side) && side is >= MinSide and <= 16384 ? side : null;
}
