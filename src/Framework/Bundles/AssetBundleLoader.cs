namespace Quillmoor;

/// <summary>
/// Loads assets out of bundles, which it opens with all that they need. Each asset that it gives keeps its bundle open until
/// <see cref="AssetBundleMgr.UnloadAB"/> is called for it.
/// </summary>
public sealed class AssetBundleLoader : SingletonMono<AssetBundleLoader>
{
    protected override string GroupName => FrameRoots.Loader;

    private static AssetBundleMgr Bundles => AssetBundleMgr.Instance;

    /// <summary>The loads of every kind, by the names of the assets in one bundle.</summary>
    public IAssetLoads In(string abName) => new BundleLoads(this, abName);

    /// <summary>Calls back once, with null when there is no such bundle or asset. Requests of one bundle are served in their order.</summary>
    public void Load<T>(string abName, string assetName, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class
    {
        if (Bundles.GetCheckABPakName(abName) is not { } name)
        {
            callback(null);
            return;
        }
        if (isSync)
        {
            callback(Take(name, assetName, kind, typeof(T)) as T);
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
        Bundles.GetCheckABPakName(abName) is { } name ? Take(name, assetName, kind, typeof(T)) as T : null;

    /// <summary>Opens a bundle with all that it needs, and takes nothing from it yet. False when one of them cannot be opened.</summary>
    public bool SyncLoadAB(string name)
    {
        Bundles.Open(name);
        return Bundles.GetAllDependencies(name).Append(name).All(static opened => Bundles.GetLoadedAB(opened)?.Bundle != null);
    }

    /// <summary>Opens one bundle for the caller alone.</summary>
    public ResourceBundle? SyncLoadSingleAB(string abName) => ResourceBundle.Open(Bundles.GetABPath(abName));

    public T? SyncLoadAssetFormAB<T>(ResourceBundle? bundle, string assetName) where T : class => bundle?.Load(typeof(T), assetName) as T;

    public T? SyncLoadAssetFormAB<T>(string abName, string assetName) where T : class
    {
        var asset = SyncLoadAssetFormAB<T>(SyncLoadSingleAB(abName), assetName);
        if (asset == null)
            LogMissing(abName, assetName);
        return asset;
    }

    /// <summary>Opens a bundle a frame and then serves all who wait, also those who come meanwhile.</summary>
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
            Run.Guard(() => request.Deliver(Take(name, request.AssetName, request.Kind, request.Type)), nameof(AssetBundleLoader));
        }
        Bundles.PendingRequests.Remove(name);
        Bundles.CloseUnused(name);
    }

    private static object? Take(string name, string assetName, LoadKind kind, Type type)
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
