namespace Quillmoor.Engine;

/// <summary>The style of a text. The theme defines named styles.</summary>
public sealed record TextStyle
{
    public static readonly TextStyle Plain = new();

    public string Font { get; init; } = TextFonts.Default;

    public float Size { get; init; } = 26;

    public SKColor Color { get; init; } = SKColors.White;

    /// <summary>The bottom colour of a vertical gradient, or null for a plain colour.</summary>
    public SKColor? Foot { get; init; }

    public SKColor Outline { get; init; }

    public float OutlineWidth { get; init; }

    /// <summary>The colour of a second line outside the outline. It is drawn again one width lower, like a shadow.</summary>
    public SKColor Rim { get; init; }

    public float RimWidth { get; init; }

    /// <summary>Length of the outline's shadow below the letters, which makes them look thick.</summary>
    public float Depth { get; init; }

    /// <summary>Line spacing as a multiple of the font size.</summary>
    public float LineHeight { get; init; } = 1.2f;

    /// <summary>Additional space between letters.</summary>
    public float Spacing { get; init; }

    public TextStyle Scaled(float factor) => this with
    {
        Size = Size * factor,
        OutlineWidth = OutlineWidth * factor,
        RimWidth = RimWidth * factor,
        Depth = Depth * factor,
        Spacing = Spacing * factor,
    };
}
