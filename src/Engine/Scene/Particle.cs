namespace Quillmoor.Engine;

/// <summary>One of many small pictures. Places, sizes and speeds are in world units, turns in degrees.</summary>
public struct Particle
{
    public Vector2 Position, Velocity;
    public float Size, Rotation, Spin;

    /// <summary>The seconds it lives in all, and those that are left.</summary>
    public float Life, Left;
}

/// <summary>How particles begin and change. Of a pair, each particle draws a value between the two.</summary>
public sealed record ParticleStyle
{
    /// <summary>Thrown at once when it plays.</summary>
    public int Count { get; init; }

    /// <summary>Thrown each second after that, for the duration; without a duration until it is stopped.</summary>
    public float Rate { get; init; }

    public float Duration { get; init; }

    public Vector2 Life { get; init; } = Vector2.One;

    public Vector2 Speed { get; init; }

    /// <summary>Directions in degrees, 0 to the right and 90 up.</summary>
    public Vector2 Angle { get; init; } = new(0, 360);

    /// <summary>Width of the picture; its height follows.</summary>
    public Vector2 Size { get; init; } = new(0.2f);

    public Vector2 Rotation { get; init; }

    public Vector2 Spin { get; init; }

    /// <summary>How far from the middle a particle begins.</summary>
    public Vector2 Distance { get; init; }

    /// <summary>Added to the upward speed each second; falls when below 0.</summary>
    public float Gravity { get; init; }

    /// <summary>The part of the speed that is lost each second.</summary>
    public float Drag { get; init; }

    /// <summary>The size at the end of a life beside that at its start.</summary>
    public float Grow { get; init; } = 1;

    /// <summary>The last part of a life in which it fades.</summary>
    public float Fade { get; init; } = 0.4f;

    /// <summary>Particles stay behind when their object moves.</summary>
    public bool InWorld { get; init; }
}
