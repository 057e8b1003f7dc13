namespace Quillmoor.Engine;

/// <summary>Draws renderers from back to front. The list is reused, so that drawing does not allocate.</summary>
internal sealed class SceneDrawing
{
    private readonly List<(int Order, float Z, int Index, Renderer Item)> seen = [];
    private readonly SpriteBatch batch = new();

    /// <summary>Draws the objects of a camera into the game area of the window.</summary>
    public void Draw(Camera camera, List<Renderer> renderers, SKCanvas canvas)
    {
        if (!camera.IsActive)
            return;
        var screen = camera.Run.Screen;
        canvas.Save();
        canvas.Translate(screen.Left, screen.Top);
        canvas.ClipRect(new SKRect(0, 0, screen.Width, screen.Height));
        if (camera.Background.Alpha > 0)
        {
            canvas.DrawColor(camera.Background);
            camera.Run.DirtyRegions?.Mark(Matrix3x2.Identity, null, (uint)camera.Background, 1);
        }
        seen.Clear();
        foreach (var renderer in renderers)
        {
            if (renderer.IsActive && (camera.CullingMask >> renderer.Object.Layer & 1) != 0 && !renderer.Object.IsInUI)
                Add(renderer);
        }
        DrawSeen(canvas, camera.ToPixels());
        canvas.Restore();
    }

    /// <summary>Draws an object and its descendants around the origin, in design pixels.</summary>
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
        var place = canvas.Place();
        for (var i = 0; i < seen.Count;)
        {
            batch.Clear();
            // Batches are only for graphics cards. Without one, a batch takes three times as long as single sprites.
            while (canvas.Context != null && i + batch.Count < seen.Count && batch.TryAdd(seen[i + batch.Count].Item, toPixels)) { }
            var end = i + Math.Max(1, batch.Count);
            if (TryDrawBatch(canvas))
                i = end;
            for (; i < end; i++)
                DrawAlone(seen[i].Item, canvas, toPixels, place);
        }
    }

    private bool TryDrawBatch(SKCanvas canvas)
    {
        try
        {
            return batch.TryDraw(canvas);
        }
        catch (Exception)
        {
            // The sprites are then drawn one by one, which logs the faulty one.
            return false;
        }
    }

    private static void DrawAlone(Renderer renderer, SKCanvas canvas, Matrix3x2 toPixels, Matrix3x2 place)
    {
        var before = canvas.Save();
        var drawn = Matrix3x2.CreateScale(0.01f, -0.01f) * renderer.Object.World * toPixels;
        canvas.Concat(drawn.ForCanvas());
        var around = Tint.Strength;
        Tint.Strength = around * renderer.Strength;
        renderer.Run.DirtyRegions?.Mark(drawn * place, renderer.Reach, renderer.Stamp, Tint.Strength);
        try
        {
            renderer.Draw(canvas);
        }
        catch (Exception e)
        {
            // Disable the renderer, so that the exception is not logged in every frame.
            renderer.Run.Log.Exception(e, renderer.Object.Name);
            renderer.Enabled = false;
        }
        Tint.Strength = around;
        canvas.RestoreToCount(before);
    }
}
