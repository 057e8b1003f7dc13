using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp.HarfBuzz;

namespace Quillmoor.Engine;

/// <summary>A font that can be drawn and shaped.</summary>
public sealed class TextFont
{
    private readonly ConcurrentDictionary<(float Size, bool Bold), SKFont> sizes = [];
    private readonly Lazy<Font> shaper;

    internal TextFont(string name, SKTypeface typeface)
    {
        (Name, Typeface) = (name, typeface);
        var metrics = At(100, false).Metrics;
        (Ascent, Descent) = (-metrics.Ascent / 100, metrics.Descent / 100);
        shaper = new Lazy<Font>(OpenShaper);
    }

    public string Name { get; }

    internal SKTypeface Typeface { get; }

    /// <summary>Height above the baseline as a fraction of the font size.</summary>
    internal float Ascent { get; }

    internal float Descent { get; }

    internal long Bytes
    {
        get
        {
            using var file = Typeface.OpenStream();
            return file?.Length ?? 0;
        }
    }

    internal bool IsHeavy => Typeface.FontWeight >= 600;

    internal bool Has(int character) => At(100, false).ContainsGlyph(character);

    internal SKFont At(float size, bool embolden) => sizes.GetOrAdd((size, embolden), static (key, face) => new SKFont(face, key.Size)
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Hinting = SKFontHinting.None,
        LinearMetrics = true,
        Embolden = key.Bold,
    }, Typeface);

    /// <summary>Converts characters to positioned glyphs. 1000 units are the font size.</summary>
    internal void Shape(HarfBuzzSharp.Buffer characters) => shaper.Value.Shape(characters);

    private Font OpenShaper()
    {
        // If the system has no font at all, the typeface has no data and texts stay empty.
        var blob = Typeface.OpenStream(out var index)?.ToHarfBuzzBlob() ?? Blob.Empty;
        using var face = new Face(blob, index);
        var font = new Font(face);
        font.SetScale(1000, 1000);
        font.SetFunctionsOpenType();
        return font;
    }
}
