namespace Quillmoor;

/// <summary>Finds objects and components in a tree. Most methods log an error if nothing is found.</summary>
public static class TransformUtil
{
    /// <summary>Returns the root and its descendants, breadth-first.</summary>
    public static IEnumerable<SceneObject> BreadthFirst(SceneObject root)
    {
        var waiting = new Queue<SceneObject>([root]);
        while (waiting.TryDequeue(out var item))
        {
            yield return item;
            foreach (var child in item.Children)
                waiting.Enqueue(child);
        }
    }

    /// <summary>Returns the root and its descendants, depth-first.</summary>
    public static IEnumerable<SceneObject> DepthFirst(SceneObject root) => root.Children.SelectMany(DepthFirst).Prepend(root);

    public static SceneObject? FindChild_ByTag(SceneObject root, string tag) =>
        Found(BreadthFirst(root), item => item.Tag == tag, tag, root);

    public static T? FindComponent_BFS<T>(SceneObject root, string name) where T : Component =>
        ComponentOf<T>(FindChildObject(root, name));

    public static T? FindComponent_DFS<T>(SceneObject root, string name) where T : Component =>
        ComponentOf<T>(Found(DepthFirst(root), item => item.Name == name, name, root));

    public static SceneObject? FindChildObject(SceneObject root, string name) =>
        Found(BreadthFirst(root), item => item.Name == name, name, root);

    /// <summary>Finds a descendant by name. Returns null if `includeInactive` is false and the root is inactive.</summary>
    public static SceneObject? FindChildByName(SceneObject root, string name, bool includeInactive = true) =>
        includeInactive || root.ActiveInHierarchy ? DepthFirst(root).Skip(1).FirstOrDefault(item => item.Name == name) : null;

    /// <summary>Finds a component by the path of its object, such as "a/b/c".</summary>
    public static T? FindComponentByPath<T>(SceneObject root, string path, bool isLogged = true) where T : Component
    {
        var item = root.Find(path);
        if (item == null && isLogged)
            LogUtil.LogError("Transform is null, name = " + path);
        return ComponentOf<T>(item, isLogged);
    }

    /// <summary>Finds a component on the object or its nearest ancestor.</summary>
    public static T? FindComponentUpwards<T>(SceneObject? item) where T : Component =>
        item?.Get<T>() ?? (item == null ? null : FindComponentUpwards<T>(item.Parent));

    /// <summary>Returns one component of each object in the tree, parents first or children first.</summary>
    public static T[] GetComponentsInTree<T>(SceneObject root, bool childrenFirst = false, bool includeInactive = false)
        where T : Component =>
        [.. childrenFirst ? ChildrenFirst<T>(root, includeInactive) : root.GetAll<T>(onlyActive: !includeInactive)];

    public static void ResetLocal(SceneObject item) =>
        (item.LocalPosition, item.LocalScale, item.LocalRotation) = (Vector3.Zero, Vector3.One, Vector3.Zero);

    public static void PlaceAt(SceneObject item, Vector3 position, float rotation) => (item.Position, item.Rotation) = (position, rotation);

    public static void SetPositionX(SceneObject item, float x) => item.Position = item.Position with { X = x };

    private static IEnumerable<T> ChildrenFirst<T>(SceneObject item, bool includeInactive) where T : Component
    {
        if (!includeInactive && !item.ActiveInHierarchy)
            return [];
        var below = item.Children.SelectMany(child => ChildrenFirst<T>(child, includeInactive));
        return item.Get<T>() is { } own ? below.Append(own) : below;
    }

    private static SceneObject? Found(IEnumerable<SceneObject> items, Func<SceneObject, bool> isWanted, string wanted, SceneObject root)
    {
        var found = items.FirstOrDefault(isWanted);
        if (found == null)
            LogUtil.LogErrorFormat("Cann't find child transform {0} in {1}", wanted, root.Name);
        return found;
    }

    private static T? ComponentOf<T>(SceneObject? item, bool isLogged = true) where T : Component
    {
        var component = item?.Get<T>();
        if (item != null && component == null && isLogged)
            LogUtil.LogError("Component is null, type = " + typeof(T).Name);
        return component;
    }
}
