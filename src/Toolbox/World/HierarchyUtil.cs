namespace Quillmoor;

/// <summary>Helpers for parents, layers, paths and bounds in the object tree.</summary>
public static class HierarchyUtil
{
    /// <summary>Sets the parent. Does nothing if it is null or destroyed.</summary>
    public static void SetParent(SceneObject item, SceneObject? parent, bool keepWorld = true)
    {
        if (!ObjectUtil.IsNull(parent))
            item.SetParent(parent, keepWorld);
    }

    /// <summary>Sets the layer of an object and its active descendants.</summary>
    public static void SetLayerRecursively(SceneObject item, string layerName)
    {
        item.Layer = LayerUtil.NumberOf(layerName);
        foreach (var child in item.Children.Where(static child => child.ActiveInHierarchy))
            SetLayerRecursively(child, layerName);
    }

    public static void DestroyChildren(SceneObject item)
    {
        foreach (var child in item.Children)
            child.Destroy();
    }

    /// <summary>Returns the path of an object, such as "a/b/c".</summary>
    public static string GetPath(SceneObject item) => item.Parent == null ? item.Name : GetPath(item.Parent) + "/" + item.Name;

    /// <summary>Returns the path of an object relative to `root`. Empty if the object is not a descendant.</summary>
    public static string GetRelativePath(SceneObject root, SceneObject item)
    {
        var start = GetPath(root) + "/";
        var path = GetPath(item);
        return path.StartsWith(start, StringComparison.Ordinal) ? path[start.Length..] : "";
    }

    /// <summary>Moves an object to the centre of its visible descendants without moving them.</summary>
    public static void Center(SceneObject root)
    {
        var bounds = ObjectUtil.GetLocalBounds(root);
        var middle = new Vector3(bounds.MidX, bounds.MidY, 0);
        var place = root.ToWorld(middle);
        foreach (var child in root.Children)
            child.LocalPosition -= middle;
        root.Position = place;
    }

    /// <summary>Replaces all colliders of an object and its descendants with one that covers the visible ones.</summary>
    public static BoxCollider CombineColliders(SceneObject root)
    {
        foreach (var old in root.GetAll<BoxCollider>().ToList())
            old.DestroyNow();
        var bounds = ObjectUtil.GetLocalBounds(root);
        var area = root.Add<BoxCollider>();
        area.Offset = new Vector2(bounds.MidX, bounds.MidY);
        area.Size = new Vector2(bounds.Width, bounds.Height);
        return area;
    }
}
