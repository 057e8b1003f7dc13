namespace Quillmoor;

/// <summary>Finds and changes objects of the scene.</summary>
public static class ObjectUtil
{
    /// <summary>Destroys an object that may be gone already.</summary>
    public static void DestroySafe(SceneObject? item, double delay = 0)
    {
        if (item is { IsAlive: true })
            item.Destroy(delay);
    }

    /// <summary>The first object of a name, the given one included, depth first.</summary>
    public static SceneObject? FindByName(SceneObject item, string name)
    {
        if (item.Name == name)
            return item;
        foreach (var child in item.Children)
        {
            if (FindByName(child, name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Everything visible below the object is drawn at one order.</summary>
    public static void SetSortingOrder(SceneObject item, int order)
    {
        foreach (var renderer in item.GetAll<Renderer>(onlyActive: true))
            renderer.SortingOrder = order;
    }

    public static SpriteRenderer CreateSpriteObject(string name, Texture sprite, int order)
    {
        var renderer = new SceneObject(name).Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        renderer.SortingOrder = order;
        return renderer;
    }
}
