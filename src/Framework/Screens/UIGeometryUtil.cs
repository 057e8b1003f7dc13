namespace Quillmoor;

/// <summary>Converts positions between UI objects, the stage and the world, and shows world objects in the UI.</summary>
public static class UIGeometryUtil
{
    /// <summary>Returns the area of an object on the stage.</summary>
    public static SKRect GetRootRect(UIObject item)
    {
        var (start, end) = (item.LocalToRoot(Vector2.Zero), item.LocalToRoot(item.Size));
        return new SKRect(start.X, start.Y, end.X, end.Y);
    }

    /// <summary>Returns the stage position of an object, or of another point in its parent.</summary>
    public static Vector2 GetRootPosition(UIObject item, Vector2? point = null) =>
        item.Parent?.LocalToRoot(point ?? item.Position) ?? point ?? item.Position;

    /// <summary>Converts a stage position to the coordinates of the object's parent.</summary>
    public static Vector2 RootToLocal(UIObject item, Vector2 point) => item.Parent?.RootToLocal(point) ?? point;

    public static void SetRootPosition(UIObject item, Vector2 point) => item.Position = RootToLocal(item, point);

    /// <summary>Returns the world position of an object, or of another point in its parent.</summary>
    public static Vector3 UIToWorld(UIObject item, Vector2? point = null) => CameraMgr.Instance.UIRootToWorld(GetRootPosition(item, point));

    /// <summary>Converts a world position to the coordinates of the object's parent.</summary>
    public static Vector2 WorldToUI(UIObject item, Vector3 point) => RootToLocal(item, CameraMgr.Instance.WorldToUIRoot(point));

    public static void SetWorldPosition(UIObject item, Vector3 point) => item.Position = WorldToUI(item, point);

    /// <summary>Returns the stage position of a world object.</summary>
    public static Vector2 GetTransformUIPosition(SceneObject item) => CameraMgr.Instance.WorldToUIRoot(item.Position);

    public static void SetTransformFromUIPosition(SceneObject item, Vector2 point) =>
        item.Position = CameraMgr.Instance.UIRootToWorld(point);

    /// <summary>Moves an object so that it stays inside a container, with a margin to its edges.</summary>
    public static void ClampInside(UIObject item, UIObject container, float margin = 0)
    {
        var (inner, outer) = (GetRootRect(item), GetRootRect(container));
        outer.Inflate(-margin, -margin);
        var moved = new Vector2(
            Math.Max(0, outer.Left - inner.Left) - Math.Max(0, inner.Right - outer.Right),
            Math.Max(0, outer.Top - inner.Top) - Math.Max(0, inner.Bottom - outer.Bottom));
        SetRootPosition(item, GetRootPosition(item) + moved);
    }

    /// <summary>Wraps a world object in a UI object without changing its size.</summary>
    public static UIGraph WrapWorldObject(SceneObject item)
    {
        item.LocalPosition = Vector3.Zero;
        return new UIGraph { Name = item.Name, Touchable = false, NativeObject = item };
    }

    /// <summary>Moves a world object into a UI layer. It stays at the same position on the screen.</summary>
    public static UIGraph CreateHolder(SceneObject item, UILayer layer)
    {
        var place = item.Position;
        var holder = WrapWorldObject(item);
        UIMgr.Instance.SetUILayerAddTop(holder, layer);
        SetWorldPosition(holder, place);
        return holder;
    }

    /// <summary>Moves the world object back into the world, to the position where it was shown, and disposes the holder.</summary>
    public static SceneObject? ReleaseHolder(UIGraph holder)
    {
        var item = holder.NativeObject;
        if (item is { IsAlive: true })
            item.Position = UIToWorld(holder);
        holder.Dispose();
        return item;
    }
}
