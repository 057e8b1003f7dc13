namespace Quillmoor.Engine;

public enum TextFit
{
    /// <summary>The box is resized to the text.</summary>
    Auto,

    /// <summary>The text shrinks until it fits into one line.</summary>
    Shrink,

    /// <summary>Lines are wrapped at the edge of the box. The text shrinks if it is still too high.</summary>
    Wrap,

    None,
}

/// <summary>The box around a text. <c>Place</c> is the alignment: 0 for left and top, 0.5 for the centre, 1 for right and bottom.</summary>
internal readonly record struct TextBox(float Width, float Height, Vector2 Place, TextFit Fit, int Lines = 0);

/// <summary>A text with the position of each glyph. It can be drawn repeatedly without a new layout.</summary>
internal sealed class TextLayout : IDisposable
{
    private const float MinScale = 0.4f;

    /// <summary>Steps of the search for the width of balanced lines. Each halves the error.</summary>
    private const int BalanceSteps = 8;

    private readonly List<(SKTextBlob Glyphs, SKPaint Paint)> fills = [];
    private readonly List<(Texture Picture, SKRect Place)> pictures = [];
    private readonly List<(SKRect Place, string Link)> links = [];
    private readonly List<Line> lines = [];
    private readonly List<TextPiece> pieces;
    private readonly TextStyle style;
    private readonly string text;
    private SKTextBlob? outline;
    private SKPaint? outlinePaint, rimPaint;
    private Vector2 offset, room;
    private float scale = 1;

    private TextLayout(string text, List<TextPiece> pieces, TextStyle style) => (this.text, this.pieces, this.style) = (text, pieces, style);

    private readonly record struct Line(int First, int End, float Width, int Start, float Left = 0);

    /// <summary>Size of the text including its outline.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The area that is painted.</summary>
    public SKRect Area
    {
        get
        {
            var edge = Edge + style.Depth + style.Size / 4;
            var over = edge + Math.Max(0, Size.X - room.X);
            return new SKRect(-over, offset.Y - edge, room.X + over, offset.Y + Size.Y + edge);
        }
    }

    public bool BeginsAtRight => pieces is [{ Level: > 0 }, ..];

    private float LineStep => style.Size * style.LineHeight;

    /// <summary>Width of the outline and the rim on each side.</summary>
    private float Edge => style.OutlineWidth + style.RimWidth;

    public static TextLayout Create(TextFonts fonts, TextMarkup markup, TextStyle style, TextBox box, Func<string, Texture?> pictures)
    {
        var pieces = TextPieces.Cut(fonts, markup, style, box.Fit == TextFit.Wrap, pictures);
        var layout = new TextLayout(markup.Text, pieces, style);
        layout.Fit(box);
        layout.Place(box);
        return layout;
    }

    public void Draw(SKCanvas canvas)
    {
        canvas.Save();
        canvas.Translate(offset.X, offset.Y);
        canvas.Scale(scale);
        if (outline != null)
        {
            if (rimPaint != null)
            {
                canvas.DrawText(outline, 0, style.RimWidth, rimPaint);
                canvas.DrawText(outline, 0, 0, rimPaint);
            }
            if (style.Depth > 0)
                canvas.DrawText(outline, 0, style.Depth, outlinePaint!);
            canvas.DrawText(outline, 0, 0, outlinePaint!);
        }
        foreach (var (glyphs, paint) in fills)
            canvas.DrawText(glyphs, 0, 0, paint);
        foreach (var (picture, place) in pictures)
            picture.Draw(canvas, place, SKColors.White);
        canvas.Restore();
    }

    /// <summary>Returns the link at a point of the box, or null.</summary>
    public string? LinkAt(Vector2 point)
    {
        var inside = (point - offset) / scale;
        return links.Find(link => link.Place.Contains(inside.X, inside.Y)).Link;
    }

    /// <summary>Returns the caret before a character as a vertical line.</summary>
    public SKRect CaretAt(int character)
    {
        var row = Math.Max(0, lines.FindLastIndex(line => line.Start <= character));
        var line = lines[row];
        var x = line.Left;
        for (var i = line.First; i < line.End && character >= pieces[i].Start; i++)
            x = pieces[i].X + pieces[i].CaretAt(character);
        var left = offset.X + x * scale;
        return new SKRect(left, offset.Y + row * LineStep * scale, left, offset.Y + (row + 1) * LineStep * scale);
    }

    /// <summary>Returns the index of the caret position that is closest to a point.</summary>
    public int CharacterAt(Vector2 point)
    {
        var row = Math.Clamp((int)((point.Y - offset.Y) / (LineStep * scale)), 0, lines.Count - 1);
        var (best, distance) = (lines[row].Start, float.MaxValue);
        var end = row + 1 < lines.Count ? lines[row + 1].Start - 1 : text.Length;
        for (var i = lines[row].Start; i <= end; i++)
        {
            if (i < text.Length && char.IsLowSurrogate(text[i]))
                continue;
            var away = Math.Abs(CaretAt(i).Left - point.X);
            if (away < distance)
                (best, distance) = (i, away);
        }
        return best;
    }

    public void Dispose()
    {
        outline?.Dispose();
        outlinePaint?.Dispose();
        rimPaint?.Dispose();
        foreach (var (glyphs, paint) in fills)
        {
            glyphs.Dispose();
            paint.Dispose();
        }
    }

    private void Fit(TextBox box)
    {
        Break(float.MaxValue, float.MaxValue);
        var room = box.Width - Edge * 2;
        if (box.Fit == TextFit.Shrink && Widest > room && room > 0)
            scale = Math.Max(MinScale, room / Widest);
        if (box.Fit != TextFit.Wrap)
            return;
        for (; ; scale = Math.Max(MinScale, scale - 0.06f))
        {
            Break(room / scale, room / scale);
            var fits = Widest <= room / scale + 0.5f
                && (box.Lines == 0 || lines.Count <= box.Lines)
                && (box.Height <= 0 || lines.Count == 1 || lines.Count * LineStep * scale <= box.Height + style.Size * 0.2f);
            if (fits || scale <= MinScale)
                break;
        }
        if (lines.Count > 1 && box.Place.X == 0.5f && lines[^1].Width < Widest / 2)
            Balance(room / scale);
    }

    /// <summary>Makes the lines similarly long, so that the last one does not consist of a single word.</summary>
    private void Balance(float room)
    {
        var count = lines.Count;
        var (tooNarrow, enough) = (0f, room);
        for (var i = 0; i < BalanceSteps; i++)
        {
            var middle = (tooNarrow + enough) / 2;
            Break(middle, room);
            if (lines.Count == count && Widest <= middle)
                enough = middle;
            else
                tooNarrow = middle;
        }
        Break(enough, room);
    }

    private float Widest => lines.Max(static line => line.Width);

    /// <param name="room">The maximum width of a line.</param>
    /// <param name="phraseRoom">The maximum width of a phrase that is kept together.</param>
    private void Break(float room, float phraseRoom)
    {
        lines.Clear();
        var (first, width, inked) = (0, 0f, 0f);
        for (var i = 0; i < pieces.Count; i++)
        {
            var piece = pieces[i];
            var newLine = piece.Start < text.Length && text[piece.Start] == '\n';
            if (newLine || piece.CanBreakBefore && width > 0 && width + WordFrom(i, phraseRoom) > room)
            {
                lines.Add(new Line(first, i, inked, StartOf(first)));
                (first, width, inked) = (newLine ? i + 1 : i, 0, 0);
                if (newLine)
                    continue;
            }
            width += piece.Width;
            if (!piece.IsSpace)
                inked = width;
        }
        lines.Add(new Line(first, pieces.Count, inked, StartOf(first)));
    }

    private int StartOf(int piece) => piece < pieces.Count ? pieces[piece].Start : text.Length;

    /// <summary>
    /// Returns the width up to the next good line break. Thai has spaces only between phrases, so a phrase is kept together if it fits into a line.
    /// </summary>
    private float WordFrom(int piece, float room)
    {
        var beginsPhrase = TextBreaks.IsThai(text[pieces[piece].Start]) && (piece == 0 || pieces[piece - 1].IsSpace);
        var phrase = beginsPhrase ? WidthUntil(piece, static next => next.IsSpace) : float.MaxValue;
        return phrase <= room ? phrase : WidthUntil(piece, static next => next.CanBreakBefore || next.IsSpace);
    }

    private float WidthUntil(int piece, Func<TextPiece, bool> isEnd)
    {
        var width = pieces[piece].Width;
        for (var i = piece + 1; i < pieces.Count && !isEnd(pieces[i]); i++)
            width += pieces[i].Width;
        return width;
    }

    private void Place(TextBox box)
    {
        var edge = Edge;
        var size = new Vector2(Widest + edge * 2, lines.Count * LineStep) * scale;
        Size = new Vector2(MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
        room = box.Fit == TextFit.Auto ? Size : new Vector2(box.Width, box.Height);
        offset = new Vector2(edge * scale, (room.Y - size.Y) * box.Place.Y);
        var inner = room.X / scale - edge * 2;
        var font = pieces.Count > 0 ? pieces[0].Font : null;
        var (ascent, descent) = (font?.Ascent ?? 0.93f, font?.Descent ?? 0.24f);
        using var builder = new SKTextBlobBuilder();
        for (var row = 0; row < lines.Count; row++)
        {
            var line = lines[row];
            var baseline = row * LineStep + (LineStep - (ascent + descent) * style.Size) / 2 + ascent * style.Size;
            lines[row] = line with { Left = (inner - line.Width) * (IsFlushRight(box) ? 1 : box.Place.X) };
            PlaceLine(lines[row], baseline);
            if (edge > 0)
            {
                for (var i = line.First; i < line.End; i++)
                    pieces[i].AddTo(builder, pieces[i].X, baseline);
            }
        }
        outline = builder.Build();
        if (outline == null)
            return;
        outlinePaint = LinePaint(style.Outline, style.OutlineWidth);
        if (style.RimWidth > 0)
            rimPaint = LinePaint(style.Rim, edge);
    }

    private static SKPaint LinePaint(SKColor color, float width) => new()
    {
        Color = color,
        IsAntialias = true,
        Style = SKPaintStyle.StrokeAndFill,
        StrokeWidth = width * 2,
        StrokeJoin = SKStrokeJoin.Round,
    };

    /// <summary>Returns true for a wrapped right-to-left paragraph in a left-aligned box. Such a paragraph is aligned to the right.</summary>
    private bool IsFlushRight(TextBox box) => box.Place.X == 0 && box.Fit == TextFit.Wrap && BeginsAtRight;

    private void PlaceLine(Line line, float baseline)
    {
        var x = line.Left;
        foreach (var piece in InOrderOfSight(line))
        {
            piece.X = x;
            x += piece.Width;
            var box = new SKRect(piece.X, baseline - piece.Size, x, baseline + piece.Size * 0.3f);
            if (piece.Span.Link != null)
                links.Add((box, piece.Span.Link));
            if (piece.Picture != null)
            {
                var top = baseline - piece.Size * 0.355f - piece.PictureHeight / 2;
                pictures.Add((piece.Picture, new SKRect(piece.X, top, x, top + piece.PictureHeight)));
            }
        }
        using var builder = new SKTextBlobBuilder();
        for (var i = line.First; i < line.End;)
        {
            var color = pieces[i].Span.Color;
            for (; i < line.End && pieces[i].Span.Color == color; i++)
                pieces[i].AddTo(builder, pieces[i].X, baseline);
            if (builder.Build() is { } glyphs)
                fills.Add((glyphs, PaintFor(color, baseline)));
        }
    }

    private SKPaint PaintFor(SKColor? color, float baseline)
    {
        var paint = new SKPaint { Color = color ?? style.Color, IsAntialias = true };
        if (color == null && style.Foot is { } foot)
        {
            var (top, bottom) = (new SKPoint(0, baseline - style.Size * 0.93f), new SKPoint(0, baseline + style.Size * 0.1f));
            paint.Shader = SKShader.CreateLinearGradient(top, bottom, [style.Color, foot], SKShaderTileMode.Clamp);
        }
        return paint;
    }

    /// <summary>Returns the pieces in visual order. Spaces at the end of the line come last.</summary>
    private IEnumerable<TextPiece> InOrderOfSight(Line line)
    {
        var end = line.End;
        while (end > line.First && pieces[end - 1].IsSpace)
            end--;
        var seen = pieces.GetRange(line.First, end - line.First).ToArray();
        for (var level = seen.Length == 0 ? 0 : seen.Max(static piece => piece.Level); level > 0; level--)
        {
            for (var i = 0; i < seen.Length; i++)
            {
                var start = i;
                while (i < seen.Length && seen[i].Level >= level)
                    i++;
                Array.Reverse(seen, start, i - start);
            }
        }
        return seen.Concat(pieces.Skip(end).Take(line.End - end));
    }
}
