/*
 * Holds one run of text that is measured and drawn as a unit. Shape must run first: it sets the
 * width and stores the glyphs, their positions and the text index that each belongs to. TextLayout
 * then breaks lines by the widths, sets X and calls AddTo to collect the glyphs for drawing.
 * CaretAt uses the stored indexes to find a character within the piece.
 */
namespace Quillmoor.Engine;

/// <summary>Glyphs with the same font, style and direction that are never split by a line break.</summary>
internal sealed class TextPiece
{
    /// <summary>
    /// Reused for each piece on the same thread, so its contents must be cleared before new text is
    /// added.
    /// </summary>
    [ThreadStatic] private static HarfBuzzSharp.Buffer? buffer;
    private ushort[] glyphs = [];
    private SKPoint[] places = [];
    private int[] clusters = [];

    public required int Start { get; init; }

    public required int End { get; init; }

    public required TextSpan Span { get; init; }

    public required TextFont Font { get; init; }

    public required float Size { get; init; }

    public required bool Embolden { get; init; }

    /// <summary>
    /// Direction level: odd runs from right to left, even from left to right. TextLayout also
    /// reverses pieces by it to get their visual order.
    /// </summary>
    public byte Level { get; init; }

    public bool CanBreakBefore { get; init; }

    public bool IsSpace { get; init; }

    public Texture? Picture { get; init; }

    public float Width { get; private set; }

    /// <summary>Horizontal position in the line.</summary>
    public float X { get; set; }

    public void Shape(string text, float spacing)
    {
        if (Picture != null)
        {
            // Keeps the proportions of the picture. At size 26 the height is 32.5, so a picture of
            // 64 by 32 becomes 65 wide.
            Width = PictureHeight * Picture.Width / Math.Max(1, Picture.Height);
            return;
        }
        buffer ??= new HarfBuzzSharp.Buffer();
        buffer.ClearContents();
        // Passes the whole text with a range, so clusters are indexes into the whole text, as
        // CaretAt expects.
        buffer.AddUtf16(text.AsSpan(), Start, End - Start);
        buffer.GuessSegmentProperties();
        // The level decides the direction, whatever was guessed from the letters.
        buffer.Direction = Level % 2 == 1 ? HarfBuzzSharp.Direction.RightToLeft : HarfBuzzSharp.Direction.LeftToRight;
        Font.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        (glyphs, places, clusters) = (new ushort[infos.Length], new SKPoint[infos.Length], new int[infos.Length]);
        // Shaped positions count in thousandths of the font size: at size 26 an advance of 500 is
        // 13.
        var (unit, x) = (Size / 1000, 0f);
        for (var i = 0; i < infos.Length; i++)
        {
            glyphs[i] = (ushort)infos[i].Codepoint;
            clusters[i] = (int)infos[i].Cluster;
            // HarfBuzz measures y upwards and the canvas downwards, hence the minus sign.
            places[i] = new SKPoint(x + positions[i].XOffset * unit, -positions[i].YOffset * unit);
            x += positions[i].XAdvance * unit + spacing;
        }
        Width = x;
    }

    public float PictureHeight => Size * 1.25f;

    public void AddTo(SKTextBlobBuilder builder, float x, float y)
    {
        if (glyphs.Length == 0 || IsSpace)
            return;
        Span<SKPoint> moved = glyphs.Length <= 256 ? stackalloc SKPoint[glyphs.Length] : new SKPoint[glyphs.Length];
        for (var i = 0; i < moved.Length; i++)
            moved[i] = new SKPoint(places[i].X + x, places[i].Y + y);
        builder.AddPositionedRun(glyphs, Font.At(Size, Embolden), moved);
    }

    /// <summary>Returns the distance from the left edge of the piece to the character at this index.</summary>
    public float CaretAt(int character)
    {
        if (Level % 2 == 1)
        {
            // Glyphs are stored from left to right, so the indexes fall here. The caret before a
            // character is at its right edge, where the glyph of the preceding character begins.
            // With clusters 2, 1, 0, index 1 gives the left edge of the last glyph and index 0
            // gives Width.
            for (var i = 0; i < clusters.Length; i++)
            {
                if (clusters[i] < character)
                    return places[i].X;
            }
            return Width;
        }
        // An index inside a ligature has no glyph of its own and gets the start of the next glyph.
        for (var i = 0; i < clusters.Length; i++)
        {
            if (clusters[i] >= character)
                return places[i].X;
        }
        return Width;
    }
}
