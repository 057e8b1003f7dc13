using System.Text;
using System.Text.RegularExpressions;

namespace Quillmoor;

/// <summary>A text without markup, because log lines and paths can contain brackets.</summary>
public sealed partial class ConsoleText : UIText
{
    public const float LineHeight = 18;
    public const float Gap = 5;
    public static readonly SKColor Plain = new(0xe8, 0xec, 0xf3);
    public static readonly SKColor Dim = new(0x9f, 0xac, 0xc2);
    private const float Letters = 12;
    private const int MaxWordLength = 24;
    private static readonly TextStyle PlainStyle = new() { Font = "Roboto-Medium", Size = Letters, LineHeight = LineHeight / Letters };
    private static readonly TextStyle BoldStyle = PlainStyle with { Font = "Roboto-Bold" };

    public ConsoleText(string text = "", bool isBold = false, SKColor? color = null)
    {
        Look = (isBold ? BoldStyle : PlainStyle) with { Color = color ?? Plain };
        SetText(text);
    }

    protected override bool HasTags => false;

    /// <summary>Shows a text with line breaks and adjusts the height.</summary>
    public void Wrap(string text, float width)
    {
        text = Part(text);
        if (text == Text && width == Width && Fit == TextFit.Wrap)
            return;
        (Fit, Width, Height) = (TextFit.Wrap, width, 0);
        SetText(text);
        Height = Math.Max(LineHeight, TextSize.Y);
    }

    /// <summary>Shows the first line of a text and shortens it to fit.</summary>
    public void Cut(string text, float width)
    {
        var end = text.AsSpan().IndexOfAny('\n', '\r');
        var line = end < 0 ? text : text[..end];
        Fit = TextFit.Auto;
        // Cut roughly first, because measuring a very long text is slow.
        SetText(line.Length > width ? line[..(int)width] : line);
        for (var length = Text.Length; Width > width && length > 1;)
        {
            length = Math.Min(length - 1, (int)(length * width / Width));
            SetText(line[..length] + "…");
        }
    }

    /// <summary>Removes the tags for colour, weight and size.</summary>
    public static string WithoutMarks(string text) => text.Contains('<') ? Mark().Replace(text, "") : text;

    /// <summary>Allows line breaks inside paths and long words.</summary>
    private static string Part(string text)
    {
        var parted = new StringBuilder(text.Length + 8);
        var length = 0;
        foreach (var letter in text)
        {
            parted.Append(letter);
            length = letter is ' ' or '\n' ? 0 : length + 1;
            if (letter is not ('/' or '\\' or ',' or ';') && length < MaxWordLength)
                continue;
            parted.Append('\u200B');
            length = 0;
        }
        return parted.ToString();
    }

    [GeneratedRegex("""</?(?:b|i|color|size)(?:=[^<>]*)?>""")]
    private static partial Regex Mark();
}
