namespace Quillmoor;

/// <summary>Hit tests in the world, and forwarding of pointer events.</summary>
public static class PointerUtil
{
    private static Input Input => GameRun.Current.Input;

    /// <summary>Sends a pointer event to the objects behind the one that received it: to the nearest, or to all.</summary>
    public static void PassPointerEvent(PointerEvent pointer, PointerKind kind, bool once) =>
        Pass(pointer, kind, once, static item => new PointerEvent { RawPress = item, Press = item });

    /// <summary>Sends a drag event to the objects behind the one that received it.</summary>
    public static void PassDragEvent(PointerEvent pointer, PointerKind kind, bool once) =>
        Pass(pointer, kind, once, static item => new PointerEvent { RawPress = item, Drag = item });

    public static List<SceneObject> RaycastAt(Vector2 at) => Input.World.RaycastAll(at);

    public static bool IsTouchOverNothing() => GetTouchedObject() == null;

    public static SceneObject? GetTouchedObject() => RaycastAt(Input.Pointer).FirstOrDefault();

    /// <summary>Returns true if a touch at the object's centre would hit it.</summary>
    public static bool IsGraphicOnTop(Renderer graphic, Camera camera) =>
        RaycastAt(camera.WorldToScreen(graphic.Object.Position)).FirstOrDefault() == graphic.Object;

    public static void SimulateClick(SceneObject item) => PointerSystem.Execute(item, PointerKind.Click, new PointerEvent());

    private static void Pass(PointerEvent pointer, PointerKind kind, bool once, Func<SceneObject, PointerEvent> makeEvent)
    {
        // Other forwarding objects are skipped, because two of them would forward events to each other forever.
        var below = RaycastAt(pointer.Position).Where(item => item != pointer.Current && item.Get<IPenetrater>() == null);
        foreach (var item in once ? below.Take(1) : below)
            PointerSystem.Execute(item, kind, makeEvent(item));
    }
}
