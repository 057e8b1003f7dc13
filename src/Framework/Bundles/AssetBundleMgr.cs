using System.Text.Json;

namespace Quillmoor;

/// <summary>Knows which bundles there are and what each needs, keeps the open ones, and closes those that nobody uses any more.</summary>
public sealed class AssetBundleMgr : BaseMgr<AssetBundleMgr>
{
    private readonly Dictionary<string, LoadedBundle> loaded = [];
    private readonly Dictionary<string, string[]> dependencies = [];
    private readonly HashSet<string> residents = [];
    private IReadOnlyDictionary<string, string[]> manifest = new Dictionary<string, string[]>();
    private string rootPath = "";

    public IEnumerable<string> AllBundleNames => manifest.Keys;

    /// <summary>Requests that wait for a bundle, in their order.</summary>
    internal Dictionary<string, List<BundleLoadRequest>> PendingRequests { get; } = [];

    /// <summary>Reads the manifest. Without a readable one there are no bundles.</summary>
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

    /// <summary>Keeps a bundle open without users; it counts from the next time that the bundle is opened.</summary>
    public void AddResidentAB(string name) => residents.Add(name);

    public bool IsResidentAB(string name) => residents.Contains(name);

    /// <summary>The name as the manifest has it, or null with a line in the log.</summary>
    public string? GetCheckABPakName(string name)
    {
        name = name.ToLowerInvariant();
        if (manifest.ContainsKey(name))
            return name;
        LogUtil.LogError("[AssetBundleMgr]GetCheckABPakName Error:" + name);
        return null;
    }

    public string GetABPath(string name) => rootPath + name;

    /// <summary>All bundles that a bundle needs, also by way of others.</summary>
    public IReadOnlyList<string> GetAllDependencies(string name) => manifest.GetValueOrDefault(name, []);

    /// <summary>The open bundle; null while one that it needs is not open.</summary>
    public LoadedBundle? GetLoadedAB(string name) =>
        loaded.TryGetValue(name, out var bundle) && dependencies.GetValueOrDefault(name, []).All(loaded.ContainsKey) ? bundle : null;

    public List<LoadedBundle> GetLoadedABList() => [.. loaded.Values];

    /// <summary>Takes back one use of a bundle.</summary>
    public void UnloadAB(string name)
    {
        if (GetCheckABPakName(name) is { } known)
            ReleaseAB(known);
    }

    /// <summary>Closes what nobody uses or waits for.</summary>
    public void UnloadUnusedAB()
    {
        foreach (var bundle in loaded.Values.Where(IsUnused).ToArray())
            Unload(bundle);
    }

    /// <summary>Closes a bundle whose last user left while others still waited for it.</summary>
    internal void CloseUnused(string name)
    {
        if (GetLoadedAB(name) is { } bundle && IsUnused(bundle))
            Unload(bundle);
    }

    /// <summary>Closes all, also those that stay open otherwise.</summary>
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

    /// <summary>Opens a bundle, before it those that it needs, and counts it among the users of each.</summary>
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
