namespace Quillmoor;

/// <summary>What a load asks for.</summary>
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

/// <summary>What the loads of each kind deliver.</summary>
public static class AssetTypes
{
    private static readonly Type[] Types =
    [
        typeof(object), typeof(object), typeof(Template), typeof(SceneObject), typeof(Texture), typeof(Texture), typeof(AudioClip),
        typeof(TextAsset), typeof(Material), typeof(Shader), typeof(TextFont), typeof(VideoClip), typeof(AnimatorController),
        typeof(DataAsset),
    ];

    /// <summary>What a path may mean when nobody says it, the likeliest first.</summary>
    private static readonly Type[] Any =
    [
        typeof(Template), typeof(TextAsset), typeof(AudioClip), typeof(TextFont), typeof(Material), typeof(Shader), typeof(VideoClip),
        typeof(AnimatorController), typeof(DataAsset),
    ];

    public static Type Of(LoadKind kind) => Types[(int)kind];

    /// <summary>What a load of a kind delivers of an asset: a copy or the picture of a template, else the asset itself, if it is of that kind.</summary>
    internal static object? Take(object? asset, LoadKind kind) => (kind, asset) switch
    {
        (LoadKind.Instance, Template template) => template.Create(),
        (LoadKind.Sprite, Template template) => template.Sprite,
        _ => Of(kind).IsInstanceOfType(asset) ? asset : null,
    };

    /// <summary>Reads what a kind names from a place that loads by type and path. A sprite is the picture of a template.</summary>
    internal static object? Read(Func<Type, string, object?> load, string path, LoadKind kind, Type type) => kind switch
    {
        LoadKind.Instance or LoadKind.Sprite => Take(load(typeof(Template), path), kind),
        LoadKind.Generic or LoadKind.Object when type == typeof(object) =>
            Any.Select(known => load(known, path)).FirstOrDefault(static asset => asset != null),
        LoadKind.Generic or LoadKind.Object => load(type, path),
        _ => load(Of(kind), path),
    };
}
