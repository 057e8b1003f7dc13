namespace Quillmoor;

/// <summary>What lies under the pointer in the world, and how a call goes on to it.</summary>
public static class PointerUtil
{
    private static Input Input => GameRun.Current.Input;

    /// <summary>Calls what lies below the object that was called: the nearest only, or all.</summary>
    public static void PassPointerEvent(PointerEvent pointer, PointerKind kind, bool once) =>
        Pass(pointer, kind, once, static item => new PointerEvent { RawPress = item, Press = item });

    /// <summary>The same for a drag, which the object below takes for its own.</summary>
    public static void PassDragEvent(PointerEvent pointer, PointerKind kind, bool once) =>
        Pass(pointer, kind, once, static item => new PointerEvent { RawPress = item, Drag = item });

    public static List<SceneObject> RaycastAt(Vector2 at) => Input.World.RaycastAll(at);

    public static bool IsTouchOverNothing() => GetTouchedObject() == null;

    public static SceneObject? GetTouchedObject() => RaycastAt(Input.Pointer).FirstOrDefault();

    /// <summary>Whether a touch in the middle of the object would reach it.</summary>
    public static bool IsGraphicOnTop(Renderer graphic, Camera camera) =>
        RaycastAt(camera.WorldToScreen(graphic.Object.Position)).FirstOrDefault() == graphic.Object;

    public static void SimulateClick(SceneObject item) => PointerSystem.Execute(item, PointerKind.Click, new PointerEvent());

    private static void Pass(PointerEvent pointer, PointerKind kind, bool once, Func<SceneObject, PointerEvent> makeEvent)
    {
        // Two overlays would call each other without end, and what lies below them twice.
        var below = RaycastAt(pointer.Position).Where(item => item != pointer.Current && item.Get<IPenetrater>() == null);
        foreach (var item in once ? below.Take(1) : below)
            PointerSystem.Execute(item, kind, makeEvent(item));
    }
}
