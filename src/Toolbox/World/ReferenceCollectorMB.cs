namespace Quillmoor;

public enum ReferenceCollectorType
{
    Object = 0,
    Transform = 1,
    Rigidbody3D = 2,
    BoxCollider3D = 3,
    Rigidbody2D = 4,
    BoxCollider2D = 5,
    MeshFilter = 6,
    MeshRenderer = 7,
    SpriteRenderer = 8,
    Animator = 9,
    Skeleton = 10,
}

/// <summary>A reference to an object or component, with a key.</summary>
public sealed record ReferenceCollectorData(int Index, string Key, object? Obj, ReferenceCollectorType Type)
{
    public static readonly Comparison<ReferenceCollectorData> ByKey = static (a, b) => string.CompareOrdinal(a.Key, b.Key);

    public static readonly Comparison<ReferenceCollectorData> ByIndex = static (a, b) => a.Index.CompareTo(b.Index);

    /// <summary>Returns the object, or null if it is destroyed or does not match `Type`.</summary>
    public SceneObject? GetObject() => (Type, Obj) switch
    {
        ( <= ReferenceCollectorType.Transform, SceneObject { IsAlive: true } item) => item,
        ( > ReferenceCollectorType.Transform, Component { IsAlive: true } part) => part.Object,
        _ => null,
    };
}

/// <summary>Stores references to objects and components by key.</summary>
public sealed class ReferenceCollectorMB : Component
{
    /// <summary>True to delete all references when the object is created.</summary>
    public bool IsAutoDestroy { get; set; }

    public List<ReferenceCollectorData> Data { get; set; } = [];

    /// <summary>Returns the object or component with a key, or null if it is destroyed. If a key is repeated, the last entry counts.</summary>
    public object? Get(string key) => Data.FindLast(entry => entry.Key == key) is { } found && found.Obj is not (SceneObject { IsAlive: false } or Component { IsAlive: false })
        ? found.Obj
        : null;

    public T? Get<T>(string key) where T : class => Get(key) as T;

    public void Dispose()
    {
        Data.Clear();
        Destroy();
    }

    protected override void OnWake()
    {
        if (IsAutoDestroy)
            Dispose();
    }
}
