/*
 * Turns the XML element of a transition into a `UITransitionPlan`. `Read` takes the plan's own
 * attributes and hands the children to `ReadSteps`, which chooses by element name and leaves "set"
 * and "tween" to `ReadSet` and `ReadTween`. One child can give several steps, because each
 * animated or changed property becomes its own step. Malformed values throw a `FormatException`
 * without a position, which `UIFormatException.At` can add.
 */
using System.Xml.Linq;

namespace Quillmoor.Engine;

internal static class UITransitionReader
{
    private static readonly Dictionary<string, UIStepKind> Moves = new()
    {
        ["scale"] = UIStepKind.Scale,
        ["alpha"] = UIStepKind.Alpha,
        ["move"] = UIStepKind.Move,
        ["rotate"] = UIStepKind.Rotate,
    };

    /// <summary>
    /// The spread runs the lazy iterators here, so their exceptions leave through this method. The
    /// cast cuts fractions: a "times" of 2.7 gives 2.
    /// </summary>
    public static UITransitionPlan Read(XElement entry) => new(Text(entry, "name") ?? "", [.. entry.Elements().SelectMany(ReadSteps)])
    {
        IsAuto = Text(entry, "auto") is { } auto && UIValues.Flag(auto),
        Times = (int)Number(entry, "times", 1),
    };

    private static IEnumerable<UIStep> ReadSteps(XElement entry)
    {
        var (at, of, label) = (Number(entry, "at", 0), Text(entry, "of") ?? "", Text(entry, "label") ?? "");
        switch (entry.Name.LocalName)
        {
            case "label":
                return [new UIStep(UIStepKind.Label, at) { Label = Text(entry, "name") ?? throw new FormatException("a label needs a name") }];
            // A sound wins if both attributes are present. Its step ignores "of" and so belongs to
            // the component itself.
            case "play" when Text(entry, "sound") is { } sound:
                return [new UIStep(UIStepKind.Sound, at) { Text = sound, Label = label }];
            case "play":
                var played = Text(entry, "transition") ?? throw new FormatException("a transition or sound is missing");
                return [new UIStep(UIStepKind.Transition, at) { Of = of, Text = played, Label = label }];
            case "set":
                return ReadSet(entry, at, of, label);
            case "tween":
                var moves = Moves.Where(move => Text(entry, move.Key) != null);
                // A tween with "scale" and "alpha" gives two steps with the same times and label,
                // so `MotionPlayer` raises that label once for each.
                var steps = moves.Select(move => ReadTween(entry, move.Key, move.Value, at, of, label)).ToArray();
                return steps.Length > 0 ? steps : throw new FormatException("a tween needs one of " + string.Join(", ", Moves.Keys));
            case var other:
                throw new FormatException($"a transition has no '{other}'");
        }
    }

    /// <summary>
    /// Unlike a tween, a set without any of these attributes gives no steps and no error.
    /// </summary>
    private static IEnumerable<UIStep> ReadSet(XElement entry, double at, string of, string label)
    {
        if (Text(entry, "visible") is { } visible)
            yield return new UIStep(UIStepKind.Visible, at) { Of = of, Label = label, To = new Vector2(UIValues.Flag(visible) ? 1 : 0) };
        // `Seconds` stays 0, so `PartAt` returns 1 and the value applies at once.
        if (Text(entry, "alpha") is { } alpha)
            yield return new UIStep(UIStepKind.Alpha, at) { Of = of, Label = label, From = UIValues.Pair(alpha), To = UIValues.Pair(alpha) };
        if (Text(entry, "src") is { } source)
            yield return new UIStep(UIStepKind.Picture, at) { Of = of, Label = label, Text = source };
        if (Text(entry, "page") is { } page)
            yield return new UIStep(UIStepKind.Page, at) { Of = of, Label = label, Text = page };
    }

    private static UIStep ReadTween(XElement entry, string name, UIStepKind kind, double at, string of, string label)
    {
        // Two numbers are uniform values, four are two points: "0 1" goes from (0, 0) to (1, 1),
        // "0 10 50 10" from (0, 10) to (50, 10). Three numbers throw.
        var values = UIValues.Numbers(Text(entry, name)!, 2, 4);
        var (from, to) = values.Length == 4
            ? (new Vector2(values[0], values[1]), new Vector2(values[2], values[3]))
            : (new Vector2(values[0]), new Vector2(values[1]));
        return new UIStep(kind, at)
        {
            Of = of,
            Label = label,
            Seconds = Number(entry, "for", 0.3),
            Ease = Text(entry, "ease") is { } ease ? UIValues.Word<Ease>(ease) : Ease.QuadOut,
            Times = (int)Number(entry, "times", 1),
            BackAndForth = Text(entry, "yoyo") is { } yoyo && UIValues.Flag(yoyo),
            From = from,
            To = to,
        };
    }

    /// <summary>
    /// The fallback covers only a missing attribute. Text that is not a number throws.
    /// </summary>
    private static double Number(XElement entry, string attribute, double otherwise) =>
        Text(entry, attribute) is { } text ? UIValues.Exact(text) : otherwise;

    private static string? Text(XElement entry, string attribute) => entry.Attribute(attribute)?.Value;
}
