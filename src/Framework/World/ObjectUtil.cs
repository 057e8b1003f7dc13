using System.Diagnostics.CodeAnalysis;

namespace Quillmoor;

/// <summary>Helpers for scene objects.</summary>
public static class ObjectUtil
{
    /// <summary>Returns true if the object is null or destroyed.</summary>
    public static bool IsNull([NotNullWhen(false)] SceneObject? item) => item is not { IsAlive: true };

    /// <summary>Destroys an object. Does nothing if it is null or already destroyed.</summary>
    public static void DestroySafe(SceneObject? item, double delay = 0)
    {
        if (!IsNull(item))
            item.Destroy(delay);
    }

    /// <summary>Returns the first object with a name, searching the object and its descendants depth-first.</summary>
    public static SceneObject? FindByName(SceneObject item, string name) =>
        TransformUtil.DepthFirst(item).FirstOrDefault(other => other.Name == name);

    /// <summary>Adds all objects with one of the names to the list, depth-first. Stops when the list has as many objects as there are names.</summary>
    public static void CollectByNames(IReadOnlyCollection<string> names, SceneObject item, List<SceneObject> found)
    {
        if (names.Contains(item.Name))
            found.Add(item);
        foreach (var child in item.Children)
        {
            if (found.Count < names.Count)
                CollectByNames(names, child, found);
        }
    }

    public static bool CompareTag(SceneObject item, string tag) => item.Tag == tag;

    public static void KeepAcrossScenes(SceneObject item) => item.IsPersistent = true;

    public static T GetOrAddComponent<T>(SceneObject item) where T : Component, new() => item.GetOrAdd<T>();

    /// <summary>Creates an object from a template. Returns null for null.</summary>
    public static SceneObject? Clone(Template? source) => source?.Create();

    /// <summary>Returns the playback position in seconds.</summary>
    public static double GetPlayTime(AudioSource source) => source.Seconds;

    /// <summary>Sets the sorting order of the object and its active descendants.</summary>
    public static void SetSortingOrder(SceneObject item, int order)
    {
        foreach (var renderer in item.GetAll<Renderer>(onlyActive: true))
            renderer.SortingOrder = order;
    }

    /// <summary>Returns the bounds of a renderer in world coordinates. `Top` is the smaller y.</summary>
    public static SKRect GetBounds(Renderer renderer) => Map(renderer.Bounds, renderer.Object.World);

    /// <summary>Returns the bounds of the object and its descendants in world coordinates. Empty if nothing is visible.</summary>
    public static SKRect GetBounds(SceneObject item) => GetBounds(item, Matrix3x2.Identity);

    /// <summary>Returns the bounds of the object and its descendants in local coordinates.</summary>
    public static SKRect GetLocalBounds(SceneObject item) =>
        Matrix3x2.Invert(item.World, out var fromWorld) ? GetBounds(item, fromWorld) : SKRect.Empty;

    public static SpriteRenderer CreateSpriteObject(string name, Texture sprite, int order)
    {
        var renderer = new SceneObject(name).Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        renderer.SortingOrder = order;
        return renderer;
    }

    /// <summary>Crashes the program, to test what happens after a crash.</summary>
    public static void ForceCrash() => Environment.FailFast("Test crash");

    private static SKRect GetBounds(SceneObject item, Matrix3x2 fromWorld)
    {
        var all = SKRect.Empty;
        foreach (var renderer in item.GetAll<Renderer>(onlyActive: true))
        {
            if (Map(renderer.Bounds, renderer.Object.World * fromWorld) is { IsEmpty: false } bounds)
                all = all.IsEmpty ? bounds : SKRect.Union(all, bounds);
        }
        return all;
    }

    private static SKRect Map(SKRect area, Matrix3x2 place)
    {
        var middle = Vector2.Transform(new Vector2(area.MidX, area.MidY), place);
        var width = Math.Abs(place.M11) * area.Width + Math.Abs(place.M21) * area.Height;
        var height = Math.Abs(place.M12) * area.Width + Math.Abs(place.M22) * area.Height;
        return SKRect.Create(middle.X - width / 2, middle.Y - height / 2, width, height);
    }
}
