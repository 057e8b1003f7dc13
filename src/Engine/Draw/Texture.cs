namespace Quillmoor.Engine;

/// <summary>A picture in memory. Vector art is drawn once at the window's scale and then reused.</summary>
public abstract class Texture : IDisposable
{
    /// <summary>The path it was loaded from, or a name.</summary>
    public string Name { get; init; } = "";

    /// <summary>Design pixels.</summary>
    public abstract float Width { get; }

    public abstract float Height { get; }

    /// <summary>Draws into a rectangle of design pixels, multiplied with a colour.</summary>
    public abstract void Draw(SKCanvas canvas, SKRect into, SKColor color);

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
