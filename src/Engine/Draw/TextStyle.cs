namespace Quillmoor.Engine;

/// <summary>How a text looks. The theme names such styles.</summary>
public sealed record TextStyle
{
    public static readonly TextStyle Plain = new();

    public string Font { get; init; } = TextFonts.Default;

    public float Size { get; init; } = 26;

    public SKColor Color { get; init; } = SKColors.White;

    /// <summary>The colour at the foot of the letters, when they have a gradient.</summary>
    public SKColor? Foot { get; init; }

    /// <summary>The colour of a round line about the letters.</summary>
    public SKColor Outline { get; init; }

    public float OutlineWidth { get; init; }

    /// <summary>The colour of a second line outside the outline. It is drawn again one width lower, like a shadow.</summary>
    public SKColor Rim { get; init; }

    public float RimWidth { get; init; }

    /// <summary>How far the outline reaches down, as if the letters were thick.</summary>
    public float Depth { get; init; }

    /// <summary>The distance of two lines, in parts of the size.</summary>
    public float LineHeight { get; init; } = 1.2f;

    /// <summary>Extra room between letters.</summary>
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
