namespace Quillmoor;

/// <summary>The kind of asset that a load requests.</summary>
public enum LoadKind
{
    Generic = 0,
    Object = 1,
    Template = 2,
    Instance = 3,
    Sprite = 4,
    Texture = 5,
    Audio = 6,
    TextFile = 7,
    Material = 8,
    Shader = 9,
    Font = 10,
    Video = 11,
    AnimatorController = 12,
    DataAsset = 13,
}

/// <summary>The type of asset that each kind of load returns.</summary>
public static class AssetTypes
{
    private static readonly Type[] Types =
    [
        typeof(object), typeof(object), typeof(Template), typeof(SceneObject), typeof(Texture), typeof(Texture), typeof(AudioClip),
        typeof(TextAsset), typeof(Material), typeof(Shader), typeof(TextFont), typeof(VideoClip), typeof(AnimatorController),
        typeof(DataAsset),
    ];

    /// <summary>Types to try if only the path is known, the most likely first.</summary>
    private static readonly Type[] Any =
    [
        typeof(Template), typeof(TextAsset), typeof(AudioClip), typeof(TextFont), typeof(Material), typeof(Shader), typeof(VideoClip),
        typeof(AnimatorController), typeof(DataAsset),
    ];

    public static Type Of(LoadKind kind) => Types[(int)kind];

    /// <summary>
    /// Converts an asset to the result of a kind of load: a new object or the sprite of a template, otherwise the asset itself. Returns null if the
    /// asset does not fit.
    /// </summary>
    internal static object? Convert(object? asset, LoadKind kind) => (kind, asset) switch
    {
        (LoadKind.Instance, Template template) => template.Create(),
        (LoadKind.Sprite, Template template) => template.Sprite,
        _ => Of(kind).IsInstanceOfType(asset) ? asset : null,
    };

    /// <summary>Loads an asset through a function that loads by type and path. Sprites are read from templates.</summary>
    internal static object? Read(Func<Type, string, object?> load, string path, LoadKind kind, Type type) => kind switch
    {
        LoadKind.Instance or LoadKind.Sprite => Convert(load(typeof(Template), path), kind),
        LoadKind.Generic or LoadKind.Object when type == typeof(object) =>
            Any.Select(known => load(known, path)).FirstOrDefault(static asset => asset != null),
        LoadKind.Generic or LoadKind.Object => load(type, path),
        _ => load(Of(kind), path),
    };
}
