namespace Quillmoor;

/// <summary>Changes how objects hang together.</summary>
public static class HierarchyUtil
{
    /// <summary>Without a living parent the object stays where it is.</summary>
    public static void SetParent(SceneObject item, SceneObject? parent, bool keepWorld = true)
    {
        if (!ObjectUtil.IsNull(parent))
            item.SetParent(parent, keepWorld);
    }

    /// <summary>Puts the object and everything below it that is switched on into a layer.</summary>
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

    /// <summary>The names from the root down, "a/b/c".</summary>
    public static string GetPath(SceneObject item) => item.Parent == null ? item.Name : GetPath(item.Parent) + "/" + item.Name;

    /// <summary>The rest of the path below the root; empty for the root itself and for what does not hang below it.</summary>
    public static string GetRelativePath(SceneObject root, SceneObject item)
    {
        var start = GetPath(root) + "/";
        var path = GetPath(item);
        return path.StartsWith(start, StringComparison.Ordinal) ? path[start.Length..] : "";
    }

    /// <summary>Moves an object into the middle of what is seen below it. All of that stays where it is.</summary>
    public static void Center(SceneObject root)
    {
        var bounds = ObjectUtil.GetLocalBounds(root);
        var middle = new Vector3(bounds.MidX, bounds.MidY, 0);
        var place = root.ToWorld(middle);
        foreach (var child in root.Children)
            child.LocalPosition -= middle;
        root.Position = place;
    }

    /// <summary>One area about everything that is seen below an object, in place of all areas there.</summary>
    public static BoxCollider CombineColliders(SceneObject root)
    {
        foreach (var old in root.GetAll<BoxCollider>())
        {
            old.Enabled = false;
            old.Destroy();
        }
        var bounds = ObjectUtil.GetLocalBounds(root);
        var area = root.Add<BoxCollider>();
        area.Offset = new Vector2(bounds.MidX, bounds.MidY);
        area.Size = new Vector2(bounds.Width, bounds.Height);
        return area;
    }
}
