using System.Diagnostics.CodeAnalysis;

namespace Quillmoor;

/// <summary>Finds and changes objects of the scene.</summary>
public static class ObjectUtil
{
    /// <summary>True also for an object that was destroyed.</summary>
    public static bool IsNull([NotNullWhen(false)] SceneObject? item) => item is not { IsAlive: true };

    /// <summary>Destroys an object that may be gone already.</summary>
    public static void DestroySafe(SceneObject? item, double delay = 0)
    {
        if (!IsNull(item))
            item.Destroy(delay);
    }

    /// <summary>The first object of a name, the given one included, depth first.</summary>
    public static SceneObject? FindByName(SceneObject item, string name) =>
        TransformUtil.DepthFirst(item).FirstOrDefault(other => other.Name == name);

    /// <summary>Adds the objects whose names are wanted, depth first, and ends as soon as there are as many as names.</summary>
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

    /// <summary>A new object made from a template; none of none.</summary>
    public static SceneObject? Clone(Template? source) => source?.Create();

    /// <summary>How far the source has played, in seconds.</summary>
    public static double GetPlayTime(AudioSource source) => source.Seconds;

    /// <summary>Everything visible below the object is drawn at one order.</summary>
    public static void SetSortingOrder(SceneObject item, int order)
    {
        foreach (var renderer in item.GetAll<Renderer>(onlyActive: true))
            renderer.SortingOrder = order;
    }

    /// <summary>The space in the world that a renderer takes, with the smaller y as the top.</summary>
    public static SKRect GetBounds(Renderer renderer) => Map(renderer.Bounds, renderer.Object.World);

    /// <summary>The space in the world that everything visible below the object takes; empty when there is nothing.</summary>
    public static SKRect GetBounds(SceneObject item) => GetBounds(item, Matrix3x2.Identity);

    /// <summary>The same in the object's own space.</summary>
    public static SKRect GetLocalBounds(SceneObject item) =>
        Matrix3x2.Invert(item.World, out var fromWorld) ? GetBounds(item, fromWorld) : SKRect.Empty;

    public static SpriteRenderer CreateSpriteObject(string name, Texture sprite, int order)
    {
        var renderer = new SceneObject(name).Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        renderer.SortingOrder = order;
        return renderer;
    }

    /// <summary>Ends the program as a crash does, to see what then happens.</summary>
    public static void ForceCrash() => Environment.FailFast("A crash was asked for.");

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
