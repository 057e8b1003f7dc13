/*
 * Computes simplified levels of 0, 1 or 2 for one paragraph. Each character is first classified,
 * then signs are merged into numbers, and only then do the remaining neutral characters take a
 * level from their neighbours. This order matters, because a sign that joined a number must no
 * longer count as neutral.
 */
using System.Globalization;

namespace Quillmoor.Engine;

/// <summary>Finds the direction of each character: even levels are written from left to right, odd levels from right to left.</summary>
internal static class TextBidi
{
    private enum Kind : byte
    {
        Neutral, Left, Right, Number,
    }

    public static bool IsRightToLeft(char c) => c is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';

    /// <summary>Returns the levels of a paragraph, or null if all of it is written from left to right.</summary>
    public static byte[]? Levels(ReadOnlySpan<char> text)
    {
        // The range test is a quick way out for plain Latin text. It also spans Chinese and
        // Japanese, so the exact test must confirm a hit.
        if (text.IndexOfAnyInRange('\u0590', '\uFEFC') < 0 || !Any(text))
            return null;
        Span<Kind> kinds = text.Length <= 512 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        var start = Kind.Neutral;
        for (var i = 0; i < text.Length; i++)
        {
            kinds[i] = KindOf(text[i]);
            // The first letter with a direction decides that of the paragraph; numbers do not
            // count.
            if (start == Kind.Neutral && kinds[i] is Kind.Left or Kind.Right)
                start = kinds[i];
        }
        JoinNumbers(text, kinds);
        var main = (byte)(start == Kind.Right ? 1 : 0);
        var levels = new byte[text.Length];
        var before = start;
        for (var i = 0; i < text.Length;)
        {
            if (kinds[i] != Kind.Neutral)
            {
                // A number does not change the direction of the text around it.
                before = kinds[i] == Kind.Number ? before : kinds[i];
                levels[i] = Level(kinds[i], before, main);
                i++;
                continue;
            }
            var end = i;
            while (end < text.Length && kinds[end] == Kind.Neutral)
                end++;
            var after = end == text.Length ? start : kinds[end] == Kind.Number ? before : kinds[end];
            // Neutral characters between equal directions join them, others take the paragraph's
            // level. In "a אב גד b" the space between the Hebrew words gets 1, the outer two get
            // 0.
            var level = before == after ? Level(before, before, main) : main;
            for (; i < end; i++)
                levels[i] = level;
        }
        return levels;
    }

    private static bool Any(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
        {
            if (IsRightToLeft(c))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Numbers after right-to-left text get 2, not 1, so their digits still run from left to right.
    /// </summary>
    private static byte Level(Kind kind, Kind around, byte main) => kind switch
    {
        Kind.Right => 1,
        Kind.Number => (byte)(around == Kind.Right || main == 1 ? 2 : 0),
        _ => (byte)(main == 1 ? 2 : 0),
    };

    /// <summary>Treats punctuation between two digits, and a currency or percent sign next to them, as part of the number.</summary>
    private static void JoinNumbers(ReadOnlySpan<char> text, Span<Kind> kinds)
    {
        for (var i = 0; i < text.Length; i++)
        {
            if (kinds[i] != Kind.Neutral)
                continue;
            var before = i > 0 && kinds[i - 1] == Kind.Number;
            var after = i + 1 < text.Length && char.IsDigit(text[i + 1]);
            // "3.5" becomes one number, but the point in "3." stays neutral. One neighbour is
            // enough for "$5" or "5%".
            if (text[i] is '.' or ',' or ':' or '/' ? before && after : text[i] is '%' or '$' or '€' or '+' or '-' && (before || after))
                kinds[i] = Kind.Number;
        }
    }

    private static Kind KindOf(char c)
    {
        // Must come before the direction test, whose range contains the Arabic digits.
        if (c is >= '\u0660' and <= '\u0669' || char.IsDigit(c))
            return Kind.Number;
        if (IsRightToLeft(c))
            return char.GetUnicodeCategory(c) == UnicodeCategory.OtherPunctuation && c < '\u0600' ? Kind.Neutral : Kind.Right;
        // Both halves of a surrogate pair count as left, so they get the same level.
        return char.IsLetter(c) || char.IsSurrogate(c) || c == TextMarkup.PictureMark ? Kind.Left : Kind.Neutral;
    }
}
