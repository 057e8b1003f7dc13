using System.Globalization;

namespace Quillmoor.Preview;

/// <summary>What the command line asks for.</summary>
internal sealed class PreviewOptions
{
    public PreviewOptions(string[] args)
    {
        for (var i = 0; i < args.Length; i++)
        {
            if (!args[i].StartsWith("--", StringComparison.Ordinal) || i + 1 == args.Length)
            {
                Words.Add(args[i]);
                continue;
            }
            var value = args[++i];
            switch (args[i - 1])
            {
                case "--size" when value.Split('x') is [var w, var h] && int.TryParse(w, out var width) && int.TryParse(h, out var height) && width > 0 && height > 0:
                    (Width, Height) = (width, height);
                    break;
                case "--lang":
                    Language = value;
                    break;
                case "--page" when value.Split('=') is [var controller, var page]:
                    Pages.Add((controller, page));
                    break;
                case "--play":
                    Transition = value;
                    break;
                case "--at":
                    Moments = [.. value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static moment => double.Parse(moment, CultureInfo.InvariantCulture))];
                    break;
                case "--set" when value.Split('=', 2) is [var name, var chosen]:
                    Values[name] = chosen;
                    break;
                case "--home":
                    Home = value;
                    break;
                default:
                    Words.Add(args[i - 1]);
                    break;
            }
        }
    }

    public List<string> Words { get; } = [];

    public int Width { get; } = 720;

    public int Height { get; } = 1280;

    public string? Language { get; }

    public List<(string Controller, string Page)> Pages { get; } = [];

    /// <summary>Settings of the game that is played, such as a feature's switch.</summary>
    public Dictionary<string, string> Values { get; } = [];

    /// <summary>Where the played game keeps its data; a folder "server" with a file "server.json" in it changes the server's rules.</summary>
    public string? Home { get; }

    /// <summary>The transition that runs while the pictures are taken.</summary>
    public string? Transition { get; }

    /// <summary>Seconds after the start at which it is drawn, side by side.</summary>
    public double[] Moments { get; } = [1 / 30.0];
}
