namespace Quillmoor;

/// <summary>Places of UI objects on the stage and in the world, and things of the world inside the UI.</summary>
public static class UIGeometryUtil
{
    /// <summary>The area that an object takes on the stage.</summary>
    public static SKRect GetRootRect(UIObject item)
    {
        var (start, end) = (item.LocalToRoot(Vector2.Zero), item.LocalToRoot(item.Size));
        return new SKRect(start.X, start.Y, end.X, end.Y);
    }

    /// <summary>Where the object stands on the stage, or another point of its parent.</summary>
    public static Vector2 GetRootPosition(UIObject item, Vector2? point = null) =>
        item.Parent?.LocalToRoot(point ?? item.Position) ?? point ?? item.Position;

    /// <summary>From the stage into the space in which the object is placed.</summary>
    public static Vector2 RootToLocal(UIObject item, Vector2 point) => item.Parent?.RootToLocal(point) ?? point;

    public static void SetRootPosition(UIObject item, Vector2 point) => item.Position = RootToLocal(item, point);

    /// <summary>Where the object stands in the world, or another point of its parent.</summary>
    public static Vector3 UIToWorld(UIObject item, Vector2? point = null) => CameraMgr.Instance.UIRootToWorld(GetRootPosition(item, point));

    /// <summary>From the world into the space in which the object is placed.</summary>
    public static Vector2 WorldToUI(UIObject item, Vector3 point) => RootToLocal(item, CameraMgr.Instance.WorldToUIRoot(point));

    public static void SetWorldPosition(UIObject item, Vector3 point) => item.Position = WorldToUI(item, point);

    /// <summary>Where a thing of the world is seen on the stage.</summary>
    public static Vector2 GetTransformUIPosition(SceneObject item) => CameraMgr.Instance.WorldToUIRoot(item.Position);

    public static void SetTransformFromUIPosition(SceneObject item, Vector2 point) =>
        item.Position = CameraMgr.Instance.UIRootToWorld(point);

    /// <summary>Moves an object by as much as it reaches over the edges of another, or into the margin along them.</summary>
    public static void ClampInside(UIObject item, UIObject container, float margin = 0)
    {
        var (inner, outer) = (GetRootRect(item), GetRootRect(container));
        outer.Inflate(-margin, -margin);
        var moved = new Vector2(
            Math.Max(0, outer.Left - inner.Left) - Math.Max(0, inner.Right - outer.Right),
            Math.Max(0, outer.Top - inner.Top) - Math.Max(0, inner.Bottom - outer.Bottom));
        SetRootPosition(item, GetRootPosition(item) + moved);
    }

    /// <summary>Makes a thing of the world a part of the UI, as large as it was.</summary>
    public static UIGraph WrapWorldObject(SceneObject item)
    {
        item.LocalPosition = Vector3.Zero;
        return new UIGraph { Name = item.Name, Touchable = false, NativeObject = item };
    }

    /// <summary>Shows a thing of the world in a layer of the UI, where it stood.</summary>
    public static UIGraph CreateHolder(SceneObject item, UILayer layer)
    {
        var place = item.Position;
        var holder = WrapWorldObject(item);
        UIMgr.Instance.SetUILayerAddTop(holder, layer);
        SetWorldPosition(holder, place);
        return holder;
    }

    /// <summary>Takes the thing out again; it stays where it was shown.</summary>
    public static SceneObject? ReleaseHolder(UIGraph holder)
    {
        var item = holder.NativeObject;
        if (item is { IsAlive: true })
            item.Position = UIToWorld(holder);
        holder.Dispose();
        return item;
    }
}
