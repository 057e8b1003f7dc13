namespace Quillmoor;

/// <summary>
/// Loads assets from bundles. Opens the bundle and its dependencies. Each loaded asset keeps the bundle open until <see
/// cref="AssetBundleMgr.UnloadAB"/> is called.
/// </summary>
public sealed class AssetBundleLoader : SingletonMono<AssetBundleLoader>
{
    protected override string GroupName => FrameRoots.Loader;

    private static AssetBundleMgr Bundles => AssetBundleMgr.Instance;

    /// <summary>Returns a loader for the assets of one bundle. Its paths are asset names.</summary>
    public IAssetLoads In(string abName) => new BundleLoads(this, abName);

    /// <summary>
    /// Loads an asset and calls back once. The result is null if the bundle or the asset does not exist. Requests to the same bundle are
    /// completed in order.
    /// </summary>
    public void Load<T>(string abName, string assetName, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class
    {
        if (Bundles.GetCheckABPakName(abName) is not { } name)
        {
            callback(null);
            return;
        }
        if (isSync)
        {
            callback(LoadAsset(name, assetName, kind, typeof(T)) as T);
            return;
        }
        var request = new BundleLoadRequest(assetName, kind, typeof(T), asset => callback(asset as T));
        if (Bundles.PendingRequests.TryGetValue(name, out var waiting))
        {
            waiting.Add(request);
            return;
        }
        Bundles.PendingRequests[name] = [request];
        StartRoutine(LoadABAndRequests(name));
    }

    public T? SyncLoad<T>(string abName, string assetName, LoadKind kind) where T : class =>
        Bundles.GetCheckABPakName(abName) is { } name ? LoadAsset(name, assetName, kind, typeof(T)) as T : null;

    /// <summary>Opens a bundle and its dependencies. Returns false if one of them cannot be opened.</summary>
    public bool SyncLoadAB(string name)
    {
        Bundles.Open(name);
        return Bundles.GetAllDependencies(name).Append(name).All(static opened => Bundles.GetLoadedAB(opened)?.Bundle != null);
    }

    /// <summary>Opens a bundle without its dependencies. It is not shared.</summary>
    public ResourceBundle? SyncLoadSingleAB(string abName) => ResourceBundle.Open(Bundles.GetABPath(abName));

    public T? SyncLoadAssetFormAB<T>(ResourceBundle? bundle, string assetName) where T : class => bundle?.Load(typeof(T), assetName) as T;

    public T? SyncLoadAssetFormAB<T>(string abName, string assetName) where T : class
    {
        var asset = SyncLoadAssetFormAB<T>(SyncLoadSingleAB(abName), assetName);
        if (asset == null)
            LogMissing(abName, assetName);
        return asset;
    }

    /// <summary>Opens one bundle per frame, then completes all requests, including those that were added meanwhile.</summary>
    private IEnumerator LoadABAndRequests(string name)
    {
        foreach (var next in Bundles.GetAllDependencies(name).Append(name))
        {
            yield return null;
            Bundles.Open(next);
        }
        var requests = Bundles.PendingRequests[name];
        for (var i = 0; i < requests.Count; i++)
        {
            var request = requests[i];
            Run.Guard(() => request.Deliver(LoadAsset(name, request.AssetName, request.Kind, request.Type)), nameof(AssetBundleLoader));
        }
        Bundles.PendingRequests.Remove(name);
        Bundles.CloseUnused(name);
    }

    private static object? LoadAsset(string name, string assetName, LoadKind kind, Type type)
    {
        if (Bundles.GetLoadedAB(name) == null)
            Bundles.Open(name);
        var bundle = Bundles.GetLoadedAB(name)!;
        var asset = AssetTypes.Read((asked, path) => bundle.Bundle?.Load(asked, path), assetName, kind, type);
        if (asset == null)
            LogMissing(name, assetName);
        bundle.Retain();
        return asset;
    }

    private static void LogMissing(string abName, string assetName) =>
        LogUtil.LogErrorFormat("[AssetBundleLoader]Loaded Asset Is Null:{0}->{1}", abName, assetName);

    private sealed class BundleLoads(AssetBundleLoader loader, string abName) : IAssetLoads
    {
        public void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class =>
            loader.Load(abName, path, kind, callback, isSync);

        public T? SyncLoad<T>(string path, LoadKind kind) where T : class => loader.SyncLoad<T>(abName, path, kind);
    }
}
