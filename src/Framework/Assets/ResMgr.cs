namespace Quillmoor;

/// <summary>Contains the caches of loaded assets and the list of permanent assets.</summary>
public sealed class ResMgr : BaseMgr<ResMgr>, IAssetLoads
{
    private readonly AssetCache cache = new("[ResMgr]Del Cache Asset Is Null:");
    private readonly AssetCache dynamicCache = new("[ResMgr]Del Dynamic Asset Cache Is Null:");
    private AssetLoader? sharedLoader;
    private (TextureMap?, ResourceBundle?)? pak;

    private static string PakFolder => PathUtil.GetStreamingPath() + BundleFiles.PakTextureFolder;

    /// <summary>Assets that are loaded at the start and never unloaded.</summary>
    public Dictionary<string, LoadKind> PermanentAssets { get; set; } = [];

    /// <summary>The shipped pak file of textures and its index. Null if there is none.</summary>
    public (TextureMap? Map, ResourceBundle? Bundle) Pak => pak ??= File.Exists(PakFolder + BundleFiles.PakTextures)
        ? (PakLoader.LoadTextureMap(), LoadPakBundle(BundleFiles.PakTextures))
        : default;

    /// <summary>The asset loader of the framework.</summary>
    public AssetLoader SharedLoader => sharedLoader ??= new AssetLoader();

    public void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class =>
        ResourcesLoader.Instance.Load(path, kind, callback, isSync);

    public T? SyncLoad<T>(string path, LoadKind kind) where T : class => ResourcesLoader.Instance.SyncLoad<T>(path, kind);

    /// <summary>Adds an asset to the cache. Ignored if the path is already cached.</summary>
    public void AddCache(string path, object? asset) => cache.Add(path, asset);

    public bool HasCache(string path) => cache.Has(path);

    public void DelCache(string path) => cache.Remove(path);

    public T? GetCache<T>(string path) where T : class => cache.Get(path) as T;

    public SceneObject? InstantiateCache(string path) => GetCache<Template>(path)?.Create();

    public List<string> GetCacheKeys() => cache.Keys;

    public void AddDynamicCache(string path, object? asset) => dynamicCache.Add(path, asset);

    public bool HasDynamicCache(string path) => dynamicCache.Has(path);

    public void DelDynamicCache(string path) => dynamicCache.Remove(path);

    public T? GetDynamicCache<T>(string path) where T : class => dynamicCache.Get(path) as T;

    public List<string> GetDynamicCacheKeys() => dynamicCache.Keys;

    public void ClearDynamicCache() => dynamicCache.Clear();

    /// <summary>Reports that assets can be loaded.</summary>
    public void InitAssets() => AppDispatcher.Instance.Dispatch(AppMsg.AssetsInited);

    public void InitPermanentAssets() => LoadPipelineMgr.Instance.LoadPermanentAssets(PermanentAssets, () =>
    {
        PermanentAssetMgr.Instance.CollectPermanentAssets();
        AudioMgr.Instance.InitPermanentAudioClip();
        AppDispatcher.Instance.Dispatch(AppMsg.PermanentAssetsInited);
    });

    /// <summary>Frees the memory of unused textures and sounds. Can take longer than a frame.</summary>
    public static void UnloadUnusedAssets()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
    }

    /// <summary>Returns every object in the engine's memory: loaded assets, the scene and the UI.</summary>
    public static IEnumerable<object> GetAllLoadedObjects() => LoadedObjects.GetAll(GameRun.Current);

    public UIPackage? AddUIPackage(string name) => GameRun.Current.UI.Packages.Add(name);

    public UIPackage? AddUIPackage(ResourceBundle bundle)
    {
        GameRun.Current.Resources.Add(bundle);
        return bundle.Files.FirstOrDefault(static file => file.Name == "package")?.Path.Split('/') is [.., var name, _] ? AddUIPackage(name) : null;
    }

    public ResourceBundle? LoadPakBundle(string name) => PakLoader.LoadBundleAt(PakFolder + name, BundleFiles.PakPrefix);

    /// <summary>Creates an object from a template of a bundle. The name is the second part of the path. The object survives scene changes.</summary>
    public SceneObject? InstantiateFromBundle(ResourceBundle bundle, string path)
    {
        var copy = (bundle.Load(typeof(Template), path.Split('/')[1]) as Template)?.Create();
        copy?.IsPersistent = true;
        return copy;
    }

    /// <summary>Splits an asset path into the bundle and the asset name.</summary>
    public static (string Bundle, string Asset) SplitAssetPath(string path) =>
        (BundleNaming.GetBundleFileName(path), path[(path.LastIndexOf('/') + 1)..]);

    public void DisposeSharedLoader()
    {
        sharedLoader?.Dispose();
        sharedLoader = null;
    }

    public override void Init()
    {
        base.Init();
        GameRun.Current.MemoryLow -= UnloadUnusedAssets;
        GameRun.Current.MemoryLow += UnloadUnusedAssets;
    }

    public override void Dispose()
    {
        GameRun.Current.MemoryLow -= UnloadUnusedAssets;
        base.Dispose();
        DisposeSharedLoader();
        cache.Clear();
        dynamicCache.Clear();
    }

    /// <summary>Assets by path. The first asset of a path stays until it is removed.</summary>
    private sealed class AssetCache(string missing)
    {
        private readonly Dictionary<string, object?> assets = [];

        public List<string> Keys => [.. assets.Keys];

        public void Add(string path, object? asset) => assets.TryAdd(path, asset);

        public bool Has(string path) => assets.ContainsKey(path);

        public object? Get(string path) => assets.GetValueOrDefault(path);

        public void Remove(string path)
        {
            if (!assets.Remove(path))
                LogUtil.LogError(missing + path);
        }

        public void Clear() => assets.Clear();
    }
}
