using System.Globalization;

namespace Quillmoor.Preview;

/// <summary>The options of the command line.</summary>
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

    /// <summary>Build settings of the game, for example a feature switch.</summary>
    public Dictionary<string, string> Values { get; } = [];

    /// <summary>Home folder of the game. The file "server/server.json" in it changes settings of the server.</summary>
    public string? Home { get; }

    public string? Transition { get; }

    /// <summary>Times in seconds after the start. All frames are drawn side by side.</summary>
    public double[] Moments { get; } = [1 / 30.0];
}
