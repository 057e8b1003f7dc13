namespace Quillmoor;

/// <summary>Lets the game play from the bundles of the last update in place of the content that came with the program.</summary>
internal static class BundledContent
{
    /// <summary>Opens all or none: half an update would fit neither itself nor the program.</summary>
    public static void Open()
    {
        var local = new LocalBundles();
        if (!VersionUpdateMgr.IsOfOtherBuild && IsReady(local))
            OpenAll();
        GameRun.Current.UI.ReadAnew();
    }

    private static bool IsReady(LocalBundles local)
    {
        try
        {
            local.FinishInstall();
            return VersionUpdateMgr.CanPlay(local);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError("[BundledContent]" + e.Message);
            return false;
        }
    }

    private static void OpenAll()
    {
        var bundles = AssetBundleMgr.Instance;
        bundles.InitAssetBundle();
        foreach (var name in bundles.AllBundleNames)
            bundles.AddResidentAB(name);
        if (!bundles.AllBundleNames.All(AssetBundleLoader.Instance.SyncLoadAB))
            bundles.UnloadAllLoadedAB();
    }
}
