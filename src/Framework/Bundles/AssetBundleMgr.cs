using System.Text.Json;

namespace Quillmoor;

/// <summary>Manages the bundles: their dependencies, the open ones, and when a bundle can be closed.</summary>
public sealed class AssetBundleMgr : BaseMgr<AssetBundleMgr>
{
    private readonly Dictionary<string, LoadedBundle> loaded = [];
    private readonly Dictionary<string, string[]> dependencies = [];
    private readonly HashSet<string> residents = [];
    private IReadOnlyDictionary<string, string[]> manifest = new Dictionary<string, string[]>();
    private string rootPath = "";

    public IEnumerable<string> AllBundleNames => manifest.Keys;

    /// <summary>Requests that wait for a bundle, in order.</summary>
    internal Dictionary<string, List<BundleLoadRequest>> PendingRequests { get; } = [];

    /// <summary>Reads the manifest. If it cannot be read, there are no bundles.</summary>
    public void InitAssetBundle(Action? onDone = null)
    {
        LogUtil.Log("[AssetBundleMgr]Init AssetBundle");
        rootPath = PathUtil.GetABRoot();
        var loader = AssetBundleLoader.Instance;
        try
        {
            if (loader.SyncLoadAssetFormAB<TextAsset>(loader.SyncLoadSingleAB(PathUtil.GetPlatformName()), BundleFiles.Manifest) is { } list)
                manifest = BundleManifest.Read(list.Text).Bundles;
        }
        catch (Exception e) when (e is JsonException or FormatException or IOException)
        {
            LogUtil.LogError("[AssetBundleMgr]" + e.Message);
        }
        onDone?.Invoke();
    }

    /// <summary>Marks a bundle that stays open without users. Takes effect when the bundle is opened next.</summary>
    public void AddResidentAB(string name) => residents.Add(name);

    public bool IsResidentAB(string name) => residents.Contains(name);

    /// <summary>Returns the name in the manifest. Returns null and logs an error if there is no such bundle.</summary>
    public string? GetCheckABPakName(string name)
    {
        name = name.ToLowerInvariant();
        if (manifest.ContainsKey(name))
            return name;
        LogUtil.LogError("[AssetBundleMgr]GetCheckABPakName Error:" + name);
        return null;
    }

    public string GetABPath(string name) => rootPath + name;

    /// <summary>Returns all direct and indirect dependencies of a bundle.</summary>
    public IReadOnlyList<string> GetAllDependencies(string name) => manifest.GetValueOrDefault(name, []);

    /// <summary>Returns an open bundle, or null if the bundle or one of its dependencies is not open.</summary>
    public LoadedBundle? GetLoadedAB(string name) =>
        loaded.TryGetValue(name, out var bundle) && dependencies.GetValueOrDefault(name, []).All(loaded.ContainsKey) ? bundle : null;

    public List<LoadedBundle> GetLoadedABList() => [.. loaded.Values];

    /// <summary>Ends one use of a bundle. The bundle is closed after the last one.</summary>
    public void UnloadAB(string name)
    {
        if (GetCheckABPakName(name) is { } known)
            ReleaseAB(known);
    }

    /// <summary>Closes all bundles without users and requests.</summary>
    public void UnloadUnusedAB()
    {
        foreach (var bundle in loaded.Values.Where(IsUnused).ToArray())
            Unload(bundle);
    }

    /// <summary>Closes a bundle if it has no users. Needed if the last user left while requests were still waiting.</summary>
    internal void CloseUnused(string name)
    {
        if (GetLoadedAB(name) is { } bundle && IsUnused(bundle))
            Unload(bundle);
    }

    /// <summary>Closes all bundles, including the resident ones.</summary>
    public void UnloadAllLoadedAB()
    {
        foreach (var bundle in loaded.Values.ToArray())
            Unload(bundle);
        LogUtil.Log("[AssetBundleMgr]UnloadAllLoadedAB");
    }

    public override void Dispose()
    {
        UnloadAllLoadedAB();
        PendingRequests.Clear();
        base.Dispose();
    }

    /// <summary>Opens a bundle after its dependencies, and counts it as a user of each.</summary>
    internal void Open(string name)
    {
        var isNew = !loaded.ContainsKey(name);
        foreach (var needed in GetAllDependencies(name))
        {
            var wasOpen = loaded.ContainsKey(needed);
            if (!wasOpen)
                Open(needed);
            if (isNew || !wasOpen)
                loaded[needed].Retain();
        }
        if (!isNew)
            return;
        dependencies[name] = [.. GetAllDependencies(name)];
        loaded[name] = new LoadedBundle(name, ResourceBundle.Open(GetABPath(name)));
        if (loaded[name].Bundle is { } bundle)
            GameRun.Current.Resources.Add(bundle);
    }

    private bool IsUnused(LoadedBundle bundle) => bundle.CanUnload && !PendingRequests.ContainsKey(bundle.AbName);

    private void ReleaseAB(string name)
    {
        if (GetLoadedAB(name) is not { } bundle)
            return;
        bundle.Release();
        if (IsUnused(bundle))
            Unload(bundle);
    }

    private void Unload(LoadedBundle bundle)
    {
        if (!loaded.Remove(bundle.AbName))
            return;
        bundle.Unload();
        dependencies.Remove(bundle.AbName, out var needed);
        foreach (var name in needed ?? [])
            ReleaseAB(name);
    }
}
