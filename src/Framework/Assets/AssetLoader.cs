namespace Quillmoor;

/// <summary>Loads assets for one owner, from the cache or from storage. Records the paths, so that the owner can unload them.</summary>
public class AssetLoader : IAssetLoads, IDisposable
{
    private readonly List<string> loadedPaths = [];

    public IReadOnlyList<string> LoadedPaths => loadedPaths;

    public void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class
    {
        if (TryGet(path, kind, out T? cached))
        {
            callback(cached);
            return;
        }
        ResourcesLoader.Instance.Load(path, kind, callback, isSync);
        loadedPaths.Add(path);
    }

    public T? SyncLoad<T>(string path, LoadKind kind) where T : class
    {
        // The template is cached. Each caller gets a new copy.
        if (kind == LoadKind.Instance)
            return SyncLoad<Template>(path, LoadKind.Template)?.Create() as T;
        if (TryGet(path, kind, out T? cached))
            return cached;
        var asset = ResourcesLoader.Instance.SyncLoad<T>(path, kind);
        loadedPaths.Add(path);
        Keep(path, asset);
        return asset;
    }

    public T? GetCacheAsset<T>(string path) where T : class => ResMgr.Instance.GetCache<T>(path);

    /// <summary>Returns the cached asset. Loads and caches it on first use, even if it is missing.</summary>
    public T? SyncLoadCacheAsset<T>(string path, LoadKind kind) where T : class
    {
        var cache = ResMgr.Instance;
        if (!cache.HasCache(path))
            cache.AddCache(path, this.SyncLoadTypeAsset(path, kind));
        return cache.GetCache<T>(path);
    }

    /// <summary>Creates an object from the cached template.</summary>
    public SceneObject? SyncLoadCacheInstance(string path) => SyncLoadCacheAsset<Template>(path, LoadKind.Template)?.Create();

    /// <summary>Removes all assets of this loader from the cache.</summary>
    public void UnloadLoadedAssets()
    {
        foreach (var path in loadedPaths.Where(ResMgr.Instance.HasCache))
            ResMgr.Instance.DelCache(path);
    }

    public void ClearLoadedPaths() => loadedPaths.Clear();

    public void Dispose()
    {
        loadedPaths.Clear();
        GC.SuppressFinalize(this);
    }

    /// <summary>Gets an asset from the cache if it fits the requested kind. A template also provides instances and its sprite.</summary>
    private bool TryGet<T>(string path, LoadKind kind, out T? asset) where T : class
    {
        var isCached = TryGetCached(path, out var cached);
        asset = AssetTypes.Convert(cached, kind) as T;
        return isCached && (asset != null || cached == null);
    }

    private protected virtual bool TryGetCached(string path, out object? asset)
    {
        asset = ResMgr.Instance.GetCache<object>(path);
        return ResMgr.Instance.HasCache(path);
    }

    private protected virtual void Keep(string path, object? asset) { }
}

/// <summary>The asset loader of screens and effects. They share the assets of synchronous loads until the scene changes.</summary>
public sealed class DynamicAssetLoader : AssetLoader
{
    private protected override bool TryGetCached(string path, out object? asset)
    {
        asset = ResMgr.Instance.GetDynamicCache<object>(path);
        return ResMgr.Instance.HasDynamicCache(path) || base.TryGetCached(path, out asset);
    }

    private protected override void Keep(string path, object? asset) => ResMgr.Instance.AddDynamicCache(path, asset);
}
