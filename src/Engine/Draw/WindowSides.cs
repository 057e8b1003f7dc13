namespace Quillmoor.Engine;

/// <summary>The images next to the game in a window that is wider than the game.</summary>
public sealed class WindowSides(GameRun run)
{
    /// <summary>The part of the horizon that is left out on each side, because objects there would stand next to their mirror image.</summary>
    private const float HorizonEdge = 0.1f;

    /// <summary>The image next to the game. Its centre is behind the game.</summary>
    public Texture? Backdrop
    {
        get;
        set
        {
            field = value;
            run.Invalidate();
        }
    }

    /// <summary>The image next to the backdrop in a very wide window.</summary>
    public Texture? Horizon
    {
        get;
        set
        {
            field = value;
            run.Invalidate();
        }
    }

    internal void Draw(SKCanvas canvas)
    {
        var screen = run.Screen;
        if (Backdrop == null || screen.Left == 0)
            return;
        var halfWidth = Backdrop.Width * screen.Height / Backdrop.Height / 2f;
        var middle = screen.Left + screen.Width / 2f;
        canvas.Save();
        canvas.ClipRect(SKRect.Create(screen.Left, screen.Top, screen.Width, screen.Height), SKClipOperation.Difference);
        canvas.Translate(middle, 0);
        Backdrop.Draw(canvas, new SKRect(-halfWidth, 0, halfWidth, screen.Height), SKColors.White);
        if (Horizon != null)
            DrawHorizon(canvas, Horizon, halfWidth, middle, screen.Height);
        canvas.Restore();
    }

    /// <summary>Repeats the horizon on both sides of the backdrop. Every other copy is mirrored, so that there is no seam.</summary>
    private static void DrawHorizon(SKCanvas canvas, Texture horizon, float from, float to, float height)
    {
        var halfWidth = horizon.Width * height / horizon.Height / 2f;
        var halfStep = halfWidth * (1 - 2 * HorizonEdge);
        var direction = -1;
        for (var x = from + halfStep; x - halfStep < to; x += 2 * halfStep, direction = -direction)
        {
            foreach (var position in (ReadOnlySpan<float>)[-x, x])
            {
                canvas.Save();
                canvas.Translate(position, 0);
                canvas.Scale(direction, 1);
                canvas.ClipRect(new SKRect(-halfStep, 0, halfStep, height));
                horizon.Draw(canvas, new SKRect(-halfWidth, 0, halfWidth, height), SKColors.White);
                canvas.Restore();
            }
        }
    }
}
