/*
 * Maps names such as "at" or "alpha" to three functions that parse a text, take the value from an
 * object and give it to one. Find returns the entry, or null for an unknown name; what its Read or
 * Get returns is what its Set accepts. Of hides the types behind object so that entries for
 * different values fit one table. The helpers at the end serve names whose meaning depends on the
 * class of the object.
 */
namespace Quillmoor.Engine;

/// <summary>A value of a layout's child that has a name: how it is read from a file, taken from an object and given to it.</summary>
internal sealed record UIProperty(Func<UITheme, string, object> Read, Func<UIObject, object> Get, Action<UIObject, object> Set)
{
    /// <summary>
    /// Names are case-sensitive. "order" travels as a float although SortingOrder is an int, and
    /// its Set cuts off the fraction: 2.9 becomes 2. Only "icon" needs a UIButton; the other
    /// entries accept any UIObject.
    /// </summary>
    private static readonly Dictionary<string, UIProperty> All = new()
    {
        ["style"] = Of<UIObject, string>((_, text) => text, static _ => "", SetStyle),
        ["at"] = Of<UIObject, Vector2>((_, text) => UIValues.Pair(text), static item => item.Position, static (item, value) => item.Position = value),
        ["size"] = Of<UIObject, Vector2>((_, text) => UIValues.Pair(text), static item => item.Size, static (item, value) => item.Size = value),
        ["scale"] = Of<UIObject, Vector2>((_, text) => UIValues.Pair(text), static item => item.Scale, static (item, value) => item.Scale = value),
        ["pivot"] = Of<UIObject, Vector2>((_, text) => UIValues.Pair(text), static item => item.Pivot, static (item, value) => item.Pivot = value),
        ["anchor"] = Of<UIObject, bool>((_, text) => UIValues.Flag(text), static item => item.PivotAsAnchor, static (item, value) => item.PivotAsAnchor = value),
        ["rotation"] = Of<UIObject, float>((_, text) => UIValues.Number(text), static item => item.Rotation, static (item, value) => item.Rotation = value),
        ["alpha"] = Of<UIObject, float>((_, text) => UIValues.Number(text), static item => item.Alpha, static (item, value) => item.Alpha = value),
        ["visible"] = Of<UIObject, bool>((_, text) => UIValues.Flag(text), static item => item.Visible, static (item, value) => item.Visible = value),
        ["touch"] = Of<UIObject, bool>((_, text) => UIValues.Flag(text), static item => item.Touchable, static (item, value) => item.Touchable = value),
        ["grayed"] = Of<UIObject, bool>((_, text) => UIValues.Flag(text), static item => item.Grayed, static (item, value) => item.Grayed = value),
        ["order"] = Of<UIObject, float>((_, text) => UIValues.Number(text), static item => item.SortingOrder, static (item, value) => item.SortingOrder = (int)value),
        ["color"] = Of<UIObject, SKColor>((theme, text) => theme.Color(text), GetColor, SetColor),
        ["src"] = Of<UIObject, string>((_, text) => text, static item => (item as UILoader)?.Url ?? (item as UIImage)?.Source ?? "", SetSource),
        ["icon"] = Of<UIButton, string>((_, text) => text, static item => item.Icon, static (item, value) => item.Icon = value),
    };

    public static UIProperty? Find(string name) => All.GetValueOrDefault(name);

    /// <summary>
    /// The lambdas box the values, since a Func returning a value type does not convert to one
    /// returning object. Unboxing needs the exact type: "alpha" takes a boxed float, while a boxed
    /// int or double throws InvalidCastException, as does an item that is not a TItem.
    /// </summary>
    private static UIProperty Of<TItem, T>(Func<UITheme, string, T> read, Func<TItem, T> get, Action<TItem, T> set) where TItem : UIObject where T : notnull =>
        new((theme, text) => read(theme, text), item => get((TItem)item), (item, value) => set((TItem)item, (T)value));

    /// <summary>
    /// A text takes the style name itself, a graph takes what the theme returns for it, and other
    /// objects ignore it.
    /// </summary>
    private static void SetStyle(UIObject item, string style)
    {
        if (item is UIText text)
            text.Style = style;
        else if (item is UIGraph graph)
            graph.Ground = item.Run.UI.Packages.Theme.Ground(style);
    }

    /// <summary>
    /// Both setters take over the picture's size if the object's size is still (0, 0), so a size
    /// given earlier is kept.
    /// </summary>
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

    /// <summary>
    /// Handles the same classes as GetColor, so a colour that was read can be given back. For a
    /// graph it is the Fill, not the Ground that "style" sets.
    /// </summary>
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
