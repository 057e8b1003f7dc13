namespace Quillmoor.Engine;

/// <summary>Draws what each camera sees, from back to front.</summary>
internal static class SceneDrawing
{
    public static void Draw(GameRun run, SKCanvas canvas)
    {
        foreach (var camera in run.Scene.Cameras.Where(static camera => camera.IsActive).OrderBy(static camera => camera.Depth))
        {
            if (camera.Background.Alpha > 0)
                canvas.Clear(camera.Background);
            var toPixels = camera.ToPixels();
            var seen = run.Scene.Renderers
                .Where(renderer => renderer.IsActive && (camera.CullingMask >> renderer.Object.Layer & 1) != 0)
                .OrderBy(static renderer => renderer.SortingOrder)
                .ThenByDescending(static renderer => renderer.Object.Position.Z);
            foreach (var renderer in seen)
            {
                var place = Matrix3x2.CreateScale(0.01f, -0.01f) * renderer.Object.World * toPixels;
                canvas.Save();
                canvas.Concat(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
                renderer.Draw(canvas);
                canvas.Restore();
            }
        }
    }
}
