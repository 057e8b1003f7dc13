namespace Quillmoor;

/// <summary>Loads for one owner, from the cache or from storage. What came from storage can go with the owner.</summary>
public class AssetLoader : IAssetLoads, IDisposable
{
    private readonly List<string> loadedPaths = [];

    public IReadOnlyList<string> LoadedPaths => loadedPaths;

    public void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class
    {
        if (TryTake(path, kind, out T? cached))
        {
            callback(cached);
            return;
        }
        ResourcesLoader.Instance.Load(path, kind, callback, isSync);
        loadedPaths.Add(path);
    }

    public T? SyncLoad<T>(string path, LoadKind kind) where T : class
    {
        // What is kept is the template; each caller gets a copy of its own.
        if (kind == LoadKind.Instance)
            return SyncLoad<Template>(path, LoadKind.Template)?.Create() as T;
        if (TryTake(path, kind, out T? cached))
            return cached;
        var asset = ResourcesLoader.Instance.SyncLoad<T>(path, kind);
        loadedPaths.Add(path);
        Keep(path, asset);
        return asset;
    }

    public T? GetCacheAsset<T>(string path) where T : class => ResMgr.Instance.GetCache<T>(path);

    /// <summary>The cached asset of a path; it is loaded and cached on first use, also when there is none.</summary>
    public T? SyncLoadCacheAsset<T>(string path, LoadKind kind) where T : class
    {
        var cache = ResMgr.Instance;
        if (!cache.HasCache(path))
            cache.AddCache(path, this.SyncLoadTypeAsset(path, kind));
        return cache.GetCache<T>(path);
    }

    /// <summary>A new copy of the cached template.</summary>
    public SceneObject? SyncLoadCacheInstance(string path) => SyncLoadCacheAsset<Template>(path, LoadKind.Template)?.Create();

    /// <summary>Drops from the cache all that this loader took from storage.</summary>
    public void UnloadLoadedAssets()
    {
        foreach (var path in loadedPaths)
            ResMgr.Instance.DelCache(path);
    }

    public void ClearLoadedPaths() => loadedPaths.Clear();

    public void Dispose()
    {
        loadedPaths.Clear();
        GC.SuppressFinalize(this);
    }

    /// <summary>What the cache holds under the path, if it is of the kind that is asked for; a template serves for its copies and its sprite too.</summary>
    private bool TryTake<T>(string path, LoadKind kind, out T? asset) where T : class
    {
        var isCached = TryGetCached(path, out var cached);
        asset = AssetTypes.Take(cached, kind) as T;
        return isCached && (asset != null || cached == null);
    }

    private protected virtual bool TryGetCached(string path, out object? asset)
    {
        asset = ResMgr.Instance.GetCache<object>(path);
        return ResMgr.Instance.HasCache(path);
    }

    private protected virtual void Keep(string path, object? asset) { }
}

/// <summary>The loader of screens and effects. What it loads at once is shared by all of them until the scene changes.</summary>
public sealed class DynamicAssetLoader : AssetLoader
{
    private protected override bool TryGetCached(string path, out object? asset)
    {
        asset = ResMgr.Instance.GetDynamicCache<object>(path);
        return ResMgr.Instance.HasDynamicCache(path) || base.TryGetCached(path, out asset);
    }

    private protected override void Keep(string path, object? asset) => ResMgr.Instance.AddDynamicCache(path, asset);
}
