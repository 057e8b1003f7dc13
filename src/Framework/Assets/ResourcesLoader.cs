namespace Quillmoor;

/// <summary>Loads assets from the content, without a cache. <see cref="ResMgr"/> has the caches.</summary>
public sealed class ResourcesLoader : SingletonMono<ResourcesLoader>, IAssetLoads
{
    private const string MissingAsset = "[ResourcesLoader]Load Asset Is Null:";

    protected override string GroupName => FrameRoots.Loader;

    protected override void OnCreated() => DataAsset.AddReaders(Run.Resources);

    public void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class
    {
        if (isSync)
            callback(SyncLoad<T>(path, kind));
        else
            StartRoutine(LoadLater(path, kind, callback));
    }

    public T? SyncLoad<T>(string path, LoadKind kind) where T : class
    {
        var asset = AssetTypes.Read(Read, path, kind, typeof(T)) as T;
        if (asset == null)
            LogUtil.LogError(MissingAsset + path);
        return asset;
    }

    /// <summary>Loads an asset from the pak file that was shipped with the program.</summary>
    public T? DecryptSyncLoad<T>(string path) where T : class
    {
        var (map, bundle) = ResMgr.Instance.Pak;
        var asset = map?.AssetNames.GetValueOrDefault(path) is { } name ? bundle?.Load(typeof(T), name) as T : null;
        if (asset == null)
            LogUtil.LogError(MissingAsset + path);
        return asset;
    }

    private IEnumerator LoadLater<T>(string path, LoadKind kind, Action<T?> callback) where T : class
    {
        yield return null;
        callback(SyncLoad<T>(path, kind));
    }

    /// <summary>Loads fonts through the UI, because it also knows their other names.</summary>
    private object? Read(Type type, string path) => type == typeof(TextFont) && path.StartsWith(AssetFolders.DynamicFont, StringComparison.Ordinal)
        ? Run.UI.Fonts.Load(path[AssetFolders.DynamicFont.Length..])
        : Run.Resources.Load(type, path);
}
