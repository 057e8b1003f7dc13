using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>The elements for children of a layout, with the attributes that only they have.</summary>
internal static class UIPartKinds
{
    private static readonly Dictionary<string, Dictionary<string, Func<UITheme, string, Action<UIObject>>>> Own = new()
    {
        ["text"] = new()
        {
            ["font"] = Of<UIText, string>(static text => text, static (item, value) => item.Font = value),
            ["align"] = Of<UIText, float>(static text => Place(text, "left", "center", "right"), static (item, value) => item.Align = item.Align with { X = value }),
            ["valign"] = Of<UIText, float>(static text => Place(text, "top", "middle", "bottom"), static (item, value) => item.Align = item.Align with { Y = value }),
            ["fit"] = Of<UIText, TextFit>(UIValues.Word<TextFit>, static (item, value) => item.Fit = value),
            ["lines"] = Of<UIText, float>(UIValues.Number, static (item, value) => item.Lines = (int)value),
        },
        ["input"] = new()
        {
            ["prompt"] = Of<UITextInput, string>(static text => text, static (item, value) => item.Prompt = value),
            ["max"] = Of<UITextInput, float>(UIValues.Number, static (item, value) => item.MaxLength = (int)value),
            ["restrict"] = Of<UITextInput, string>(static text => text, static (item, value) => item.Restrict = value),
            ["password"] = Of<UITextInput, bool>(UIValues.Flag, static (item, value) => item.IsPassword = value),
        },
        ["image"] = new() { ["slice"] = Of<UIImage, SKRect>(UIValues.Edges, static (item, value) => item.Slice = value) },
        ["loader"] = new() { ["fill"] = Of<UILoader, LoaderFill>(UIValues.Word<LoaderFill>, static (item, value) => item.Fill = value) },
        ["graph"] = new()
        {
            ["fill"] = static (theme, text) => Set<UIGraph, SKColor>(theme.Color(text), static (item, value) => item.Fill = value),
            ["line"] = static (theme, text) => Set<UIGraph, (SKColor, float)>(ReadLine(theme, text), static (item, value) => (item.Line, item.LineWidth) = value),
            ["radius"] = Of<UIGraph, float>(static text => text == "round" ? -1 : UIValues.Number(text), static (item, value) => item.Radius = value),
        },
        ["progress"] = new()
        {
            ["value"] = Of<UIProgressBar, float>(UIValues.Number, static (item, value) => item.Value = value),
            ["max"] = Of<UIProgressBar, float>(UIValues.Number, static (item, value) => item.Max = value),
        },
        ["list"] = new()
        {
            ["flow"] = Of<UIList, ListFlow>(UIValues.Word<ListFlow>, static (item, value) => item.Flow = value),
            ["columns"] = Of<UIList, float>(UIValues.Number, static (item, value) => item.Columns = (int)value),
            ["gap"] = Of<UIList, Vector2>(UIValues.Pair, static (item, value) => item.Gap = value),
            ["padding"] = Of<UIList, SKRect>(UIValues.Edges, static (item, value) => item.Padding = value),
            ["scroll"] = Of<UIList, bool>(UIValues.Flag, static (item, value) => item.CanScroll = value),
            ["count"] = Of<UIList, float>(UIValues.Number, static (item, value) => item.PreviewCount = (int)value),
        },
        ["group"] = new() { ["gap"] = Of<UIGroup, float>(UIValues.Number, static (item, value) => item.Gap = value) },
    };

    public static bool HasText(string kind) => kind is "text" or "rich" or "input" or "button";

    /// <summary>Returns the text of an element. A line break in the file counts as a space, "\n" starts a new line.</summary>
    public static string TextOf(XElement entry)
    {
        var text = string.Concat(entry.Nodes().OfType<XText>().Select(static node => node.Value));
        return string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)).Replace("\\n", "\n");
    }

    public static Action<UIObject>? Setting(string kind, string name, string value, UITheme theme)
    {
        if (kind is "rich" or "input" && Setting("text", name, value, theme) is { } ofText)
            return ofText;
        return Own.GetValueOrDefault(kind)?.GetValueOrDefault(name)?.Invoke(theme, value);
    }

    public static Func<UIObject> Find(string kind, XElement entry, UITheme theme, UIPackages packages)
    {
        var (use, style) = (entry.Attribute("use")?.Value, entry.Attribute("style")?.Value);
        var fit = entry.Attribute("size") == null ? TextFit.Auto : TextFit.Shrink;
        switch (kind)
        {
            case "text":
                return () => new UIText { Fit = fit };
            case "rich":
                return () => new UIRichText { Fit = fit == TextFit.Auto ? fit : TextFit.Wrap };
            case "input":
                return static () => new UITextInput { Fit = TextFit.None, Align = new Vector2(0, 0.5f) };
            case "image":
                return static () => new UIImage();
            case "loader":
                return static () => new UILoader();
            case "graph":
                return static () => new UIGraph();
            case "figure":
                var source = entry.Attribute("src")?.Value ?? throw new FormatException("a figure needs 'src'");
                Template? template = null;
                return () => new UIFigure(template ??= GameRun.Current.Resources.Load<Template>(source)
                    ?? throw new FormatException($"there is no template '{source}'"));
            case "group":
                return static () => new UIGroup();
            case "list":
                var item = entry.Attribute("item")?.Value;
                return () => new UIList { DefaultItem = item ?? "" };
            case "component" or "button" or "progress" when use != null:
                return use.Split('/') is [var package, var component]
                    ? () => packages.Create(package, component) ?? throw new FormatException($"there is no component '{use}'")
                    : throw new FormatException($"'{use}' is not of the form package/component");
            case "button" when style != null:
                var button = theme.Button(style);
                return () => new UIStyledButton(button);
            case "progress" when style != null:
                var bar = theme.Bar(style);
                return () => new UIStyledBar(bar);
            case "component" or "button" or "progress":
                throw new FormatException($"a {kind} needs '{(kind == "component" ? "use" : "use' or 'style")}'");
            default:
                throw new FormatException($"'{kind}' is not an element for children");
        }
    }

    private static float Place(string word, string first, string middle, string last) =>
        word == first ? 0 : word == middle ? 0.5f : word == last ? 1 : throw new FormatException($"'{word}' is not one of {first}, {middle}, {last}");

    private static (SKColor Color, float Width) ReadLine(UITheme theme, string text) => UIValues.Words(text) is [var color, var width]
        ? (theme.Color(color), UIValues.Number(width))
        : throw new FormatException($"'{text}' is not a colour and a width");

    private static Func<UITheme, string, Action<UIObject>> Of<TItem, T>(Func<string, T> read, Action<TItem, T> set) where TItem : UIObject =>
        (_, text) => Set(read(text), set);

    private static Action<UIObject> Set<TItem, T>(T value, Action<TItem, T> set) where TItem : UIObject => item => set((TItem)item, value);
}
