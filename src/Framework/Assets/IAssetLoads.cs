namespace Quillmoor;

/// <summary>Loads assets by path. <see cref="AssetLoads"/> adds a method for each kind of asset.</summary>
public interface IAssetLoads
{
    /// <summary>Loads an asset. The callback runs once, immediately or in a later frame. It receives null if the asset is missing.</summary>
    void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class;

    T? SyncLoad<T>(string path, LoadKind kind) where T : class;
}

public static class AssetLoads
{
    public static void Load<T>(this IAssetLoads from, string path, Action<T?> callback, bool isSync = false) where T : class =>
        from.Load(path, LoadKind.Generic, callback, isSync);

    public static T? SyncLoad<T>(this IAssetLoads from, string path) where T : class => from.SyncLoad<T>(path, LoadKind.Generic);

    public static void LoadObject(this IAssetLoads from, string path, Action<object?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Object, callback, isSync);

    public static void LoadTemplate(this IAssetLoads from, string path, Action<Template?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Template, callback, isSync);

    public static void LoadInstance(this IAssetLoads from, string path, Action<SceneObject?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Instance, callback, isSync);

    public static void LoadSprite(this IAssetLoads from, string path, Action<Texture?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Sprite, callback, isSync);

    public static void LoadTexture(this IAssetLoads from, string path, Action<Texture?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Texture, callback, isSync);

    public static void LoadAudio(this IAssetLoads from, string path, Action<AudioClip?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Audio, callback, isSync);

    public static void LoadText(this IAssetLoads from, string path, Action<TextAsset?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.TextFile, callback, isSync);

    public static void LoadMaterial(this IAssetLoads from, string path, Action<Material?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Material, callback, isSync);

    public static void LoadShader(this IAssetLoads from, string path, Action<Shader?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Shader, callback, isSync);

    public static void LoadFont(this IAssetLoads from, string path, Action<TextFont?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Font, callback, isSync);

    public static void LoadVideo(this IAssetLoads from, string path, Action<VideoClip?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.Video, callback, isSync);

    public static void LoadAnimatorController(
        this IAssetLoads from, string path, Action<AnimatorController?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.AnimatorController, callback, isSync);

    public static void LoadDataAsset(this IAssetLoads from, string path, Action<DataAsset?> callback, bool isSync = false) =>
        from.Load(path, LoadKind.DataAsset, callback, isSync);

    public static object? SyncLoadObject(this IAssetLoads from, string path) => from.SyncLoad<object>(path, LoadKind.Object);

    public static Template? SyncLoadTemplate(this IAssetLoads from, string path) => from.SyncLoad<Template>(path, LoadKind.Template);

    public static SceneObject? SyncLoadInstance(this IAssetLoads from, string path) => from.SyncLoad<SceneObject>(path, LoadKind.Instance);

    public static Texture? SyncLoadSprite(this IAssetLoads from, string path) => from.SyncLoad<Texture>(path, LoadKind.Sprite);

    public static Texture? SyncLoadTexture(this IAssetLoads from, string path) => from.SyncLoad<Texture>(path, LoadKind.Texture);

    public static AudioClip? SyncLoadAudio(this IAssetLoads from, string path) => from.SyncLoad<AudioClip>(path, LoadKind.Audio);

    public static TextAsset? SyncLoadText(this IAssetLoads from, string path) => from.SyncLoad<TextAsset>(path, LoadKind.TextFile);

    public static Material? SyncLoadMaterial(this IAssetLoads from, string path) => from.SyncLoad<Material>(path, LoadKind.Material);

    public static Shader? SyncLoadShader(this IAssetLoads from, string path) => from.SyncLoad<Shader>(path, LoadKind.Shader);

    public static TextFont? SyncLoadFont(this IAssetLoads from, string path) => from.SyncLoad<TextFont>(path, LoadKind.Font);

    public static VideoClip? SyncLoadVideo(this IAssetLoads from, string path) => from.SyncLoad<VideoClip>(path, LoadKind.Video);

    public static AnimatorController? SyncLoadAnimatorController(this IAssetLoads from, string path) =>
        from.SyncLoad<AnimatorController>(path, LoadKind.AnimatorController);

    public static DataAsset? SyncLoadDataAsset(this IAssetLoads from, string path) => from.SyncLoad<DataAsset>(path, LoadKind.DataAsset);

    /// <summary>Loads an asset of a kind. Never calls back for `LoadKind.Generic`.</summary>
    public static void LoadTypeAsset(this IAssetLoads from, string path, LoadKind kind, Action<object?> callback, bool isSync = false)
    {
        if (kind is > LoadKind.Generic and <= LoadKind.DataAsset)
            from.Load(path, kind, callback, isSync);
    }

    public static object? SyncLoadTypeAsset(this IAssetLoads from, string path, LoadKind kind) =>
        kind is > LoadKind.Generic and <= LoadKind.DataAsset ? from.SyncLoad<object>(path, kind) : null;
}
