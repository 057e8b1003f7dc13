using System.Globalization;
using Quillmoor.LocalServer;
using SkiaSharp;

namespace Quillmoor.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed record StartOptions
{
    public const string Usage =
        "Options: --home <folder>  --server <address>[,<address>…]  --dev  --set <name>=<value>  --mute  --size <width>x<height>";

    public string Home { get; private set; } = HomeFolder.Default;

    public bool Mute { get; private set; }

    public SKSizeI? Size { get; private set; }

    /// <summary>Named values for the game, "server" and "dev" among them.</summary>
    public Dictionary<string, string> Values { get; } = [];

    /// <summary>Null when an option is unknown or incomplete.</summary>
    public static StartOptions? Parse(string[] args)
    {
        var options = new StartOptions();
        for (var i = 0; i < args.Length; i++)
        {
            var understood = args[i] switch
            {
                "--mute" => options.Mute = true,
                "--dev" => options.Values.TryAdd("dev", "true"),
                _ => i + 1 < args.Length && options.Take(args[i], args[++i]),
            };
            if (!understood)
                return null;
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
                Values[value[..sign]] = value[(sign + 1)..];
                return true;
            case "--size" when value.Split('x') is [var width, var height] && Side(width) is { } w && Side(height) is { } h:
                Size = new SKSizeI(w, h);
                return true;
            default:
                return false;
        }
    }

    private static bool IsServer(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "ws" or "wss";

    private static int? Side(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var side) && side is >= 100 and <= 16384 ? side : null;
}
