namespace Quillmoor.Engine;

/// <summary>One particle. Positions, sizes and speeds are in world units, rotations in degrees.</summary>
public struct Particle
{
    public Vector2 Position, Velocity;
    public float Size, Rotation, Spin;

    /// <summary>Total and remaining lifetime in seconds.</summary>
    public float Life, Left;
}

/// <summary>The settings of a particle effect. Each particle gets a random value between the two numbers of a vector.</summary>
public sealed record ParticleStyle
{
    /// <summary>Number of particles at the start.</summary>
    public int Count { get; init; }

    /// <summary>
    /// Particles per second after the start, for <see cref="Duration"/> seconds. If the duration is 0, until <see cref="ParticleRenderer.Stop"/>.
    /// </summary>
    public float Rate { get; init; }

    public float Duration { get; init; }

    public Vector2 Life { get; init; } = Vector2.One;

    public Vector2 Speed { get; init; }

    /// <summary>Direction in degrees: 0 is right, 90 is up.</summary>
    public Vector2 Angle { get; init; } = new(0, 360);

    /// <summary>Width of the image. The height follows from its aspect ratio.</summary>
    public Vector2 Size { get; init; } = new(0.2f);

    public Vector2 Rotation { get; init; }

    public Vector2 Spin { get; init; }

    /// <summary>Distance from the centre at the start.</summary>
    public Vector2 Distance { get; init; }

    /// <summary>Vertical acceleration. Negative values let particles fall.</summary>
    public float Gravity { get; init; }

    /// <summary>Fraction of the speed that is lost each second.</summary>
    public float Drag { get; init; }

    /// <summary>Size at the end of the lifetime, relative to the start.</summary>
    public float Grow { get; init; } = 1;

    /// <summary>Fraction of the lifetime in which the particle fades out, at its end.</summary>
    public float Fade { get; init; } = 0.4f;

    /// <summary>True if particles do not move with their object.</summary>
    public bool InWorld { get; init; }
}
