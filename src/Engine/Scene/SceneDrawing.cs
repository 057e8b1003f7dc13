namespace Quillmoor.Engine;

/// <summary>Draws renderers from back to front. It keeps its list, so that a frame makes no garbage.</summary>
internal sealed class SceneDrawing
{
    private readonly List<(int Order, float Z, int Index, Renderer Item)> seen = [];

    /// <summary>Draws what a camera sees into the part of the window that the game fills.</summary>
    public void Draw(Camera camera, List<Renderer> renderers, SKCanvas canvas)
    {
        if (!camera.IsActive)
            return;
        var screen = camera.Run.Screen;
        canvas.Save();
        canvas.Translate(screen.Left, screen.Top);
        canvas.ClipRect(new SKRect(0, 0, screen.Width, screen.Height));
        if (camera.Background.Alpha > 0)
            canvas.DrawColor(camera.Background);
        seen.Clear();
        foreach (var renderer in renderers)
        {
            if (renderer.IsActive && (camera.CullingMask >> renderer.Object.Layer & 1) != 0 && !renderer.Object.IsInUI)
                Add(renderer);
        }
        DrawSeen(canvas, camera.ToPixels());
        canvas.Restore();
    }

    /// <summary>Draws an object and all below it about the origin, in design pixels.</summary>
    public void Draw(SceneObject item, SKCanvas canvas)
    {
        seen.Clear();
        AddBelow(item);
        Matrix3x2.Invert(item.Parent?.World ?? Matrix3x2.Identity, out var fromWorld);
        DrawSeen(canvas, fromWorld * Matrix3x2.CreateScale(100, -100));
    }

    private void AddBelow(SceneObject item)
    {
        if (!item.ActiveInHierarchy)
            return;
        foreach (var component in item.Components)
        {
            if (component is Renderer { IsActive: true } renderer)
                Add(renderer);
        }
        foreach (var child in item.Children)
            AddBelow(child);
    }

    private void Add(Renderer renderer) => seen.Add((renderer.SortingOrder, renderer.Object.Position.Z, seen.Count, renderer));

    private void DrawSeen(SKCanvas canvas, Matrix3x2 toPixels)
    {
        seen.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Z != b.Z ? b.Z.CompareTo(a.Z) : a.Index.CompareTo(b.Index));
        foreach (var (_, _, _, renderer) in seen)
        {
            var place = Matrix3x2.CreateScale(0.01f, -0.01f) * renderer.Object.World * toPixels;
            var before = canvas.Save();
            canvas.Concat(place.ForCanvas());
            var around = Tint.Strength;
            Tint.Strength = around * renderer.Strength;
            try
            {
                renderer.Draw(canvas);
            }
            catch (Exception e)
            {
                // Switched off, it fails once and not in every frame.
                renderer.Run.Log.Exception(e, renderer.Object.Name);
                renderer.Enabled = false;
            }
            Tint.Strength = around;
            canvas.RestoreToCount(before);
        }
    }
}
