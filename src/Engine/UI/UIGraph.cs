namespace Quillmoor.Engine;

/// <summary>Shows a background of the theme, a plain shape or a world object. If none of them is set, the object is invisible.</summary>
public class UIGraph : UIObject, IUpdating
{
    private SceneObject? native;
    private SKColor fill = SKColors.Transparent, line;
    private float lineWidth, radius;
    private UIGround? ground;
    private bool isPressed;
    private SKPicture? drawing;

    public SKColor Fill { get => fill; set => Set(ref fill, value); }

    public SKColor Line { get => line; set => Set(ref line, value); }

    public float LineWidth { get => lineWidth; set => Set(ref lineWidth, value); }

    /// <summary>Corner radius. Below 0, the corners are as round as possible.</summary>
    public float Radius { get => radius; set => Set(ref radius, value); }

    /// <summary>A background of the theme. It replaces the plain shape.</summary>
    public UIGround? Ground
    {
        get => ground;
        set
        {
            if (Set(ref ground, value))
                ClearDrawing();
        }
    }

    /// <summary>A world object that is drawn here. It moves, scales and rotates with the graph. One world unit is 100 pixels.</summary>
    public SceneObject? NativeObject
    {
        get => native;
        set
        {
            if (native == value)
                return;
            native?.IsInUI = false;
            native = value;
            Redraw();
            if (native == null)
                return;
            native.IsInUI = true;
            Run.UI.StartUpdating(this);
        }
    }

    /// <summary>Draws the background as a pressed button.</summary>
    internal bool IsPressed
    {
        get => isPressed;
        set
        {
            if (Set(ref isPressed, value))
                ClearDrawing();
        }
    }

    public void DrawRect(float width, float height, float line, SKColor lineColor, SKColor fillColor)
    {
        SetSize(width, height);
        (LineWidth, Line, Fill) = (line, lineColor, fillColor);
    }

    /// <summary>Redraws the world object whenever something in the game has changed.</summary>
    public virtual bool Update(double seconds)
    {
        if (IsDisposed || native is not { IsAlive: true })
            return false;
        if (Run.NeedsDraw)
            Redraw();
        return true;
    }

    public override void Dispose()
    {
        NativeObject = null;
        ClearDrawing();
        base.Dispose();
    }

    protected override void OnSizeChanged(Vector2 oldSize) => ClearDrawing();

    protected internal override void Draw(SKCanvas canvas)
    {
        if (ground is { HasPicture: true })
            ground.Draw(canvas, Width, Height, isPressed);
        else if (ground != null)
            canvas.DrawPicture(drawing ??= ground.Record(Width, Height, isPressed));
        else if (fill.Alpha > 0 || lineWidth > 0)
            new UIShape { Fill = fill, Line = line, LineWidth = lineWidth, Radius = radius }.Draw(canvas, Width, Height, 0);
        if (native != null)
            Run.DirtyRegions?.Mark(canvas.Place(), new SKRect(0, 0, Width, Height), Stamp, Tint.Strength);
        if (native is { IsAlive: true })
            Run.Scene.DrawInUI(native, canvas);
    }

    private void ClearDrawing()
    {
        drawing?.Dispose();
        drawing = null;
    }
}
