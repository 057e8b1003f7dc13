namespace Quillmoor.Engine;

/// <summary>Renders a part of the world. Cameras with a higher <see cref="Depth"/> are drawn on top.</summary>
public sealed class Camera : Component
{
    private float depth;

    /// <summary>Half of the visible height in world units.</summary>
    public float OrthographicSize { get; set => Set(ref field, value); } = 6.4f;

    public float Depth
    {
        get => depth;
        set
        {
            depth = value;
            if (IsAlive)
                SortCameras();
        }
    }

    /// <summary>Bit mask of the visible layers.</summary>
    public int CullingMask { get; set => Set(ref field, value); } = -1;

    /// <summary>Colour that is drawn first. A transparent colour clears nothing.</summary>
    public SKColor Background { get; set => Set(ref field, value); } = SKColors.Transparent;

    /// <summary>True if objects of this camera can be clicked.</summary>
    public bool CanPick { get; set; } = true;

    public float Aspect => (float)Run.Screen.Width / Math.Max(1, Run.Screen.Height);

    public Vector2 WorldToScreen(Vector3 point)
    {
        var seen = Vector2.Transform(new Vector2(point.X, point.Y), ToPixels());
        return new Vector2(seen.X + Run.Screen.Left, seen.Y + Run.Screen.Top);
    }

    public Vector3 ScreenToWorld(Vector2 pixel)
    {
        Matrix3x2.Invert(ToPixels(), out var back);
        var point = Vector2.Transform(new Vector2(pixel.X - Run.Screen.Left, pixel.Y - Run.Screen.Top), back);
        return new Vector3(point.X, point.Y, 0);
    }

    /// <summary>Transforms world units (y up) to pixels of the game area (y down).</summary>
    internal Matrix3x2 ToPixels()
    {
        var screen = Run.Screen;
        var unit = screen.Height / (2 * OrthographicSize);
        var place = Object.Position;
        return Matrix3x2.CreateTranslation(-place.X, -place.Y)
            * Matrix3x2.CreateRotation(-Object.Rotation * MathF.PI / 180)
            * Matrix3x2.CreateScale(unit, -unit)
            * Matrix3x2.CreateTranslation(screen.Width / 2f, screen.Height / 2f);
    }

    protected internal override void OnWake()
    {
        Run.Scene.Cameras.Add(this);
        SortCameras();
    }

    protected internal override void OnDestroy() => Run.Scene.Cameras.Remove(this);

    private void Set<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return;
        place = value;
        if (IsAlive)
            Run.Invalidate();
    }

    private void SortCameras()
    {
        var sorted = Run.Scene.Cameras.OrderBy(static camera => camera.depth).ToArray();
        Run.Scene.Cameras.Clear();
        Run.Scene.Cameras.AddRange(sorted);
        Run.Invalidate();
    }
}
