namespace Quillmoor.Engine;

/// <summary>A property that attributes of a layout can set. Pages and transitions can change it.</summary>
internal sealed record UIProperty(Func<UITheme, string, object> Read, Func<UIObject, object> Get, Action<UIObject, object> Set)
{
    private static readonly Dictionary<string, UIProperty> All = new()
    {
        ["style"] = Text(static item => (item as UIText)?.Style ?? "", SetStyle),
        ["at"] = Pair(static item => item.Position - item.PinOrigin, static (item, value) => item.Position = value + item.PinOrigin),
        ["size"] = Pair(static item => item.Size, static (item, value) => item.Size = value),
        ["scale"] = Pair(static item => item.Scale, static (item, value) => item.Scale = value),
        ["pivot"] = Pair(static item => item.Pivot, static (item, value) => item.Pivot = value),
        ["anchor"] = Flag(static item => item.PivotAsAnchor, static (item, value) => item.PivotAsAnchor = value),
        ["rotation"] = Number(static item => item.Rotation, static (item, value) => item.Rotation = value),
        ["alpha"] = Number(static item => item.Alpha, static (item, value) => item.Alpha = value),
        ["order"] = Number(static item => item.SortingOrder, static (item, value) => item.SortingOrder = (int)value),
        ["visible"] = Flag(static item => item.Visible, static (item, value) => item.Visible = value),
        ["touch"] = Flag(static item => item.Touchable, static (item, value) => item.Touchable = value),
        ["grayed"] = Flag(static item => item.Grayed, static (item, value) => item.Grayed = value),
        ["color"] = Of(static (theme, text) => theme.Color(text), GetColor, SetColor),
        ["src"] = Text(static item => (item as UILoader)?.Url ?? (item as UIImage)?.Source ?? "", SetSource),
        ["play"] = Text(static item => (item as UIFigure)?.Clip ?? "", static (item, value) => (item as UIFigure)?.Clip = value),
        ["icon"] = Text(static item => (item as UIButton)?.Icon ?? "", static (item, value) => (item as UIButton)?.Icon = value),
    };

    public static UIProperty? Find(string name) => All.GetValueOrDefault(name);

    private static UIProperty Of<T>(Func<UITheme, string, T> read, Func<UIObject, T> get, Action<UIObject, T> set) where T : notnull =>
        new((theme, text) => read(theme, text), item => get(item), (item, value) => set(item, (T)value));

    private static UIProperty Number(Func<UIObject, float> get, Action<UIObject, float> set) => Of((_, text) => UIValues.Number(text), get, set);

    private static UIProperty Pair(Func<UIObject, Vector2> get, Action<UIObject, Vector2> set) => Of((_, text) => UIValues.Pair(text), get, set);

    private static UIProperty Flag(Func<UIObject, bool> get, Action<UIObject, bool> set) => Of((_, text) => UIValues.Flag(text), get, set);

    private static UIProperty Text(Func<UIObject, string> get, Action<UIObject, string> set) => Of((_, text) => text, get, set);

    private static void SetStyle(UIObject item, string style)
    {
        if (item is UIText text)
            text.Style = style;
        else if (item is UIGraph graph)
            graph.Ground = item.Run.UI.Packages.Theme.Ground(style);
    }

    private static void SetSource(UIObject item, string source)
    {
        if (item is UILoader loader)
            loader.Url = source;
        else if (item is UIImage image)
            image.Source = source;
    }

    private static SKColor GetColor(UIObject item) => item switch
    {
        UIText text => text.Color,
        UIImage image => image.Color,
        UILoader loader => loader.Color,
        UIGraph graph => graph.Fill,
        _ => SKColors.White,
    };

    private static void SetColor(UIObject item, SKColor color)
    {
        if (item is UIText text)
            text.Color = color;
        else if (item is UIImage image)
            image.Color = color;
        else if (item is UILoader loader)
            loader.Color = color;
        else if (item is UIGraph graph)
            graph.Fill = color;
    }
}
