/*
 * Splits marked-up text into plain text and a list of styles that point into it. Read scans once
 * from left to right, copies characters to the plain text and begins a new span whenever a tag
 * changes the style. Span starts count characters of the plain text, so tags take up no positions.
 * TextPieces.Cut relies on the first span starting at 0 and on the spans being in order. Fill is
 * independent of this and only replaces variables in a string.
 */
using System.Globalization;
using System.Text;

namespace Quillmoor.Engine;

/// <summary>A part of a text with the same tags.</summary>
internal sealed record TextSpan(int Start, SKColor? Color, float? Size, bool Bold, string? Link, string? Picture);

/// <summary>A text without its tags, and the styles that they set.</summary>
internal sealed class TextMarkup
{
    /// <summary>
    /// Stands for one picture in the plain text, so that the picture has an index like a character
    /// and can be wrapped and aligned with the letters.
    /// </summary>
    public const char PictureMark = '\uFFFC';
    private static readonly TextSpan Nothing = new(0, null, null, false, null, null);

    private TextMarkup(string text, List<TextSpan> spans) => (Text, Spans) = (text, spans);

    public string Text { get; }

    /// <summary>Sorted by start. Each span ends where the next one begins.</summary>
    public List<TextSpan> Spans { get; }

    /// <summary>Replaces template variables: "{count}", or "{count=10}" with a default value.</summary>
    public static string Fill(string text, Dictionary<string, string>? vars)
    {
        // Without a dictionary the text is returned as it is, with its braces and default values.
        if (vars == null || !text.Contains('{'))
            return text;
        var filled = new StringBuilder();
        var at = 0;
        // Ends at the first brace without a partner and keeps the rest unchanged. Inserted values
        // are not searched again, since the search continues in the input after the closing brace.
        while (text.IndexOf('{', at) is >= 0 and var open && text.IndexOf('}', open) is >= 0 and var close)
        {
            var name = text.AsSpan(open + 1, close - open - 1);
            var equals = name.IndexOf('=');
            // If count is missing, "{count=10}" gives "10" and "{count}" gives an empty string.
            var otherwise = equals < 0 ? "" : name[(equals + 1)..].ToString();
            filled.Append(text, at, open - at);
            filled.Append(vars.GetValueOrDefault((equals < 0 ? name : name[..equals]).ToString(), otherwise));
            at = close + 1;
        }
        return filled.Append(text, at, text.Length - at).ToString();
    }

    /// <summary>Parses [color=…], [size=…], [b], [url=…] and [img=…]. Unknown tags remain part of the text.</summary>
    public static TextMarkup Read(string text, bool tags, Func<string, SKColor> colors)
    {
        if (!tags || !text.Contains('['))
            return new TextMarkup(text, [Nothing]);
        var plain = new StringBuilder();
        var spans = new List<TextSpan> { Nothing };
        var open = new Stack<(string Tag, TextSpan Before)>();
        var at = 0;
        while (at < text.Length)
        {
            var close = text[at] == '[' ? text.IndexOf(']', at) : -1;
            // A rejected tag gives up only its "[", and reading goes on with the next character.
            // In "[x[b]" the tag "x[b" is unknown, so "[x" becomes text and "[b]" is still read.
            if (close < 0 || !TryRead(text.AsSpan(at + 1, close - at - 1)))
                plain.Append(text[at++]);
            else
                at = close + 1;
        }
        return new TextMarkup(plain.ToString(), spans);

        bool TryRead(ReadOnlySpan<char> tag)
        {
            var now = spans[^1];
            if (tag.StartsWith("/"))
            {
                // Only the innermost open tag can be closed, so in "[b][url=x]a[/b]" the "[/b]"
                // remains text.
                if (open.Count == 0 || !tag[1..].SequenceEqual(open.Peek().Tag))
                    return false;
                Add(open.Pop().Before);
                return true;
            }
            var equals = tag.IndexOf('=');
            var name = (equals < 0 ? tag : tag[..equals]).ToString();
            var value = equals < 0 ? "" : tag[(equals + 1)..].ToString();
            var next = name switch
            {
                "b" => now with { Bold = true },
                "color" when value.Length > 0 => now with { Color = colors(value) },
                "size" when float.TryParse(value, CultureInfo.InvariantCulture, out var size) => now with { Size = size },
                "url" => now with { Link = value },
                "img" when value.Length > 0 => now with { Picture = value },
                _ => null,
            };
            if (next == null)
                return false;
            Add(next);
            if (name == "img")
            {
                plain.Append(PictureMark);
                // A picture has no closing tag: its span covers just the mark, and the style from
                // before it applies again at once.
                Add(now);
            }
            else
            {
                open.Push((name, now));
            }
            return true;
        }

        void Add(TextSpan span)
        {
            // Tags before the first character replace the span at 0. Further on, adjacent tags
            // leave empty spans with equal starts, of which the last one counts.
            if (spans[^1].Start == plain.Length && plain.Length == 0)
                spans.Clear();
            spans.Add(span with { Start = plain.Length });
        }
    }
}
