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

    /// <summary>Moves an object to a point of the stage.</summary>
    public static void SetRootPosition(UIObject item, Vector2 point) => item.Position = item.Parent?.RootToLocal(point) ?? point;

    public static void SetWorldPosition(UIObject item, Vector3 point) => SetRootPosition(item, CameraMgr.Instance.WorldToUIRoot(point));

    public static Vector3 UIToWorld(UIObject item) => CameraMgr.Instance.UIRootToWorld(item.LocalToRoot(Vector2.Zero));

    /// <summary>Moves an object by as much as it reaches over the edges of another.</summary>
    public static void ClampInside(UIObject item, UIObject container)
    {
        var (inner, outer) = (GetRootRect(item), GetRootRect(container));
        var moved = new Vector2(
            Math.Max(0, outer.Left - inner.Left) - Math.Max(0, inner.Right - outer.Right),
            Math.Max(0, outer.Top - inner.Top) - Math.Max(0, inner.Bottom - outer.Bottom));
        SetRootPosition(item, (item.Parent?.LocalToRoot(item.Position) ?? item.Position) + moved);
    }

    /// <summary>Shows a thing of the world in a layer of the UI, where it stood.</summary>
    public static UIGraph CreateHolder(SceneObject item, UILayer layer)
    {
        var holder = new UIGraph { Name = item.Name, Touchable = false };
        UIMgr.Instance.SetUILayerAddTop(holder, layer);
        SetWorldPosition(holder, item.Position);
        item.LocalPosition = Vector3.Zero;
        holder.NativeObject = item;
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
