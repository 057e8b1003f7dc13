/*
 * Cuts the plain text of a TextMarkup into shaped pieces in text order, from which TextLayout
 * builds its lines. Cut first finds the direction levels of the whole text, then starts a piece at
 * each position and extends it while style, font and direction stay the same and Parts finds no
 * boundary. FontFor chooses the font character by character, and its result depends on the font
 * used just before.
 */
using System.Globalization;
using System.Text;

namespace Quillmoor.Engine;

/// <summary>Splits a text at each possible line break and wherever its style, font or direction changes.</summary>
internal static class TextPieces
{
    public static List<TextPiece> Cut(TextFonts fonts, TextMarkup markup, TextStyle style, bool wrap, Func<string, Texture?> pictures)
    {
        var text = markup.Text;
        var pieces = new List<TextPiece>();
        var main = fonts.Get(style.Font);
        var levels = LevelsOf(text);
        var spanAt = 0;
        for (var start = 0; start < text.Length;)
        {
            // Steps over empty spans, so the last of several spans with the same start applies.
            while (spanAt + 1 < markup.Spans.Count && markup.Spans[spanAt + 1].Start <= start)
                spanAt++;
            var span = markup.Spans[spanAt];
            var spanEnd = spanAt + 1 < markup.Spans.Count ? markup.Spans[spanAt + 1].Start : text.Length;
            // Bold text changes to the default font only if the font of the style is not heavy
            // already.
            var own = span.Bold && !main.IsHeavy ? fonts.Get(TextFonts.Default) : main;
            var font = FontFor(fonts, own, text, start, own);
            var end = start + 1;
            // Each character is tested with the font of the piece so far. If a replacement font
            // was needed for one letter, the next letter that the own font has ends the piece.
            while (end < spanEnd && !Parts(text, end, start, wrap) && levels?[end] == levels?[start] && FontFor(fonts, own, text, end, font) == font)
                end++;
            var piece = new TextPiece
            {
                Start = start,
                End = end,
                Span = span,
                Font = font,
                Size = span.Size ?? style.Size,
                Embolden = own.IsHeavy && !font.IsHeavy,
                Level = levels?[start] ?? 0,
                CanBreakBefore = wrap && start > 0 && TextBreaks.CanBreakBefore(text, start),
                IsSpace = text[start] is ' ' or '\n',
                Picture = span.Picture != null && text[start] == TextMarkup.PictureMark ? pictures(span.Picture) : null,
            };
            // A line break is not shaped and keeps width 0, but stays in the list because
            // TextLayout looks for it there.
            if (text[start] != '\n')
                piece.Shape(text, style.Spacing);
            pieces.Add(piece);
            start = end;
        }
        return pieces;
    }

    /// <summary>
    /// A line break is a piece of its own, and spaces never share a piece with other characters.
    /// TextLayout needs this to leave spaces at the end of a line out of its width.
    /// </summary>
    private static bool Parts(string text, int at, int start, bool wrap) =>
        text[at] == '\n' || text[start] == '\n' || text[at] == ' ' != (text[start] == ' ') || wrap && TextBreaks.CanBreakBefore(text, at);

    private static TextFont FontFor(TextFonts fonts, TextFont own, string text, int at, TextFont before)
    {
        // These have no need for a font of their own. Keeping the current one avoids needless cuts
        // and holds both halves of a surrogate pair together.
        if (char.IsLowSurrogate(text[at]) || text[at] is '\n' or ' ' or TextMarkup.PictureMark)
            return before;
        Rune.TryGetRuneAt(text, at, out var rune);
        var joins = Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.Format;
        // A combining mark stays in the font of the letter before it if that font or the own font
        // has it, because glyphs can only be joined within one piece.
        if (joins && before.Has(rune.Value) || own.Has(rune.Value))
            return joins ? before : own;
        // If no font has the character, the current font is kept.
        return fonts.ForCharacter(rune.Value) ?? before;
    }

    /// <summary>
    /// Returns one level per character, or null if no paragraph has levels, which Cut treats as
    /// level 0 throughout.
    /// </summary>
    private static byte[]? LevelsOf(string text)
    {
        if (!text.Contains('\n'))
            return TextBidi.Levels(text);
        byte[]? all = null;
        for (var start = 0; start < text.Length;)
        {
            var end = text.IndexOf('\n', start);
            end = end < 0 ? text.Length : end;
            // Each paragraph gets its levels separately, so one cannot affect the direction of
            // another. They are copied to the paragraph's place in the text, while line breaks and
            // paragraphs without levels stay 0.
            if (TextBidi.Levels(text.AsSpan(start, end - start)) is { } levels)
                levels.CopyTo(all ??= new byte[text.Length], start);
            start = end + 1;
        }
        return all;
    }
}
