using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>The look of a button that a layout creates by a style.</summary>
public sealed record UIButtonStyle(UIGround? Ground, TextStyle Text, Vector2 Size)
{
    /// <summary>The size of the icon, in pixels or as a fraction of the button's height.</summary>
    internal UILength Icon { get; init; }
}

/// <summary>The look of a progress bar that a layout creates by a style.</summary>
public sealed record UIBarStyle(UIGround? Track, UIGround? Bar, float Inset, TextStyle? Text);

/// <summary>The colours and styles that "UI/theme.xml" defines.</summary>
public sealed class UITheme
{
    private readonly Dictionary<string, SKColor> colors = new()
    {
        ["white"] = SKColors.White,
        ["black"] = SKColors.Black,
        ["none"] = SKColors.Transparent,
    };
    private readonly Dictionary<string, TextStyle> texts = [];
    private readonly Dictionary<string, UIGround> grounds = [];
    private readonly Dictionary<string, UIButtonStyle> buttons = [];
    private readonly Dictionary<string, UIBarStyle> bars = [];

    private readonly Action<string> report;
    private readonly string file;
    private XElement? reading;

    /// <summary>
    /// Reads the theme. Skips entries with errors and reports them to <paramref name="report"/>, as well as missing styles that are used
    /// later.
    /// </summary>
    internal UITheme(string file, XElement? root, TextFonts fonts, Action<string> report)
    {
        (this.report, this.file) = (report, file);
        foreach (var entry in root?.Elements() ?? [])
        {
            reading = entry;
            try
            {
                Read(entry, fonts);
            }
            catch (Exception e) when (e is FormatException or KeyNotFoundException)
            {
                Report(e.Message);
            }
        }
        reading = null;
    }

    public SKColor Color(string text) => UIValues.Color(text, colors);

    public TextStyle Text(string name) => Find(texts, name, "text style") ?? TextStyle.Plain;

    public UIGround Ground(string name) => Find(grounds, name, "ground") ?? new UIGround(name, 0, []);

    public UIButtonStyle Button(string name) => Find(buttons, name, "button style") ?? new UIButtonStyle(null, TextStyle.Plain, new Vector2(300, 84));

    public UIBarStyle Bar(string name) => Find(bars, name, "bar style") ?? new UIBarStyle(null, null, 0, null);

    private T? Find<T>(Dictionary<string, T> from, string name, string kind) where T : class
    {
        if (from.TryGetValue(name, out var found))
            return found;
        Report($"the theme has no {kind} '{name}'");
        return null;
    }

    /// <summary>Reports an error, with its line if it is in the theme itself.</summary>
    private void Report(string fault) => report(reading == null ? fault : new UIFormatException(fault, reading, file).Message);

    private void Read(XElement entry, TextFonts fonts)
    {
        var name = Get("name") ?? throw new FormatException("a name is missing");
        switch (entry.Name.LocalName)
        {
            case "font":
                fonts.Register(name, Get("file") ?? TextFonts.Default);
                break;
            case "color":
                colors[name] = Color(Get("value") ?? "");
                break;
            case "text":
                texts[name] = ReadText(entry);
                break;
            case "ground":
                grounds[name] = new UIGround(name, Number("edge", Get("from") is { } from ? Ground(from).Edge : 0), [.. ShapesOf(entry).Select(ReadShape)]);
                break;
            case "button":
                buttons[name] = new UIButtonStyle(GroundOf("ground"), Text(Get("text") ?? ""), UIValues.Pair(Get("size") ?? "300 84"))
                {
                    Icon = UIValues.Length(Get("icon") ?? "62%"),
                };
                break;
            case "bar":
                bars[name] = new UIBarStyle(GroundOf("track"), GroundOf("bar"), Number("inset", 3), Get("text") is { } text ? Text(text) : null);
                break;
            default:
                throw new FormatException($"'{entry.Name}' is unknown");
        }

        UIGround? GroundOf(string attribute) => Get(attribute) is { } ground ? Ground(ground) : null;

        string? Get(string attribute) => entry.Attribute(attribute)?.Value;

        float Number(string attribute, float otherwise) => Get(attribute) is { } value ? UIValues.Number(value) : otherwise;
    }

    /// <summary>Reads a text style. With "from" it starts with the values of another style.</summary>
    private TextStyle ReadText(XElement entry)
    {
        var style = entry.Attribute("from") is { } from ? Text(from.Value) : TextStyle.Plain;
        foreach (var attribute in entry.Attributes())
        {
            var value = attribute.Value;
            style = attribute.Name.LocalName switch
            {
                "name" or "from" => style,
                "font" => style with { Font = value },
                "size" => style with { Size = UIValues.Number(value) },
                "color" when UIValues.Words(value) is { Length: 2 } two => style with { Color = Color(two[0]), Foot = Color(two[1]) },
                "color" => style with { Color = Color(value), Foot = null },
                "outline" when UIValues.Words(value) is [var line, var width] => style with { Outline = Color(line), OutlineWidth = UIValues.Number(width) },
                "outline" when value == "none" => style with { OutlineWidth = 0, Depth = 0 },
                "depth" => style with { Depth = UIValues.Number(value) },
                "line" => style with { LineHeight = UIValues.Number(value) },
                "spacing" => style with { Spacing = UIValues.Number(value) },
                _ => throw new FormatException($"a text style has no '{attribute.Name}=\"{value}\"'"),
            };
        }
        return style;
    }

    /// <summary>Returns the shapes of a background, after those of the background in "from". "recolor" replaces a family of colours.</summary>
    private static IEnumerable<XElement> ShapesOf(XElement ground)
    {
        if (ground.Attribute("from")?.Value is not { } from)
            return ground.Elements();
        var source = ground.ElementsBeforeSelf("ground").FirstOrDefault(other => other.Attribute("name")?.Value == from)
            ?? throw new FormatException($"there is no ground '{from}' above");
        var families = UIValues.Words(ground.Attribute("recolor")?.Value ?? "");
        return ShapesOf(source).Select(shape => families is [var old, var other] ? Recolored(shape, old, other) : shape).Concat(ground.Elements());
    }

    private static XElement Recolored(XElement shape, string old, string other)
    {
        var copy = new XElement(shape);
        foreach (var attribute in copy.Attributes().Where(static attribute => attribute.Name.LocalName is "fill" or "line"))
            attribute.Value = attribute.Value.Replace(old, other);
        return copy;
    }

    private UIShape ReadShape(XElement entry)
    {
        var shape = new UIShape { IsEdge = entry.Name.LocalName == "edge" };
        foreach (var attribute in entry.Attributes())
        {
            var value = attribute.Value;
            var words = UIValues.Words(value);
            shape = attribute.Name.LocalName switch
            {
                "inset" when words.Length == 4 => shape with
                {
                    Left = UIValues.Length(words[0]),
                    Top = UIValues.Length(words[1]),
                    Right = UIValues.Length(words[2]),
                    Bottom = UIValues.Length(words[3]),
                },
                "radius" => shape with { Radius = value == "round" ? -1 : UIValues.Number(value) },
                "fill" when words.Length == 2 => shape with { Fill = Color(words[0]), Foot = Color(words[1]) },
                "fill" => shape with { Fill = Color(value) },
                "line" when words.Length == 2 => shape with { Line = Color(words[0]), LineWidth = UIValues.Number(words[1]) },
                "path" => shape with { Path = SKPath.ParseSvgPathData(value) ?? throw new FormatException($"'{value}' is not a path") },
                "picture" => shape with { Picture = value },
                "ground" => shape with { Ground = Ground(value) },
                "of" => shape with { PathSize = UIValues.Pair(value) },
                _ => throw new FormatException($"a shape has no '{attribute.Name}=\"{value}\"'"),
            };
        }
        return shape;
    }
}
