namespace Quillmoor;

/// <summary>
/// Lets the game play from the bundles of the last update in place of the content that came with the program. New ones are on trial until the
/// player sees the lobby with them: a start that finds the last one ended before that drops them for good.
/// </summary>
internal static class BundledContent
{
    /// <summary>The version on trial, or one that has passed.</summary>
    private const string TrialKey = "BundledContent_trial";
    private const string Passed = "passed ";

    private static StoredSettings Settings => GameRun.Current.Settings;

    /// <summary>Opens all or none: half an update would fit neither itself nor the program.</summary>
    public static void Open()
    {
        var local = new LocalBundles();
        if (!VersionUpdateMgr.IsOfOtherBuild && IsReady(local))
            Try(local.Version);
        GameRun.Current.UI.ReadAnew();
    }

    /// <summary>These bundles have once kept the player out.</summary>
    public static bool IsRefused(string version) => version.Trim() is { Length: > 0 } name && Settings.GetText(TrialKey) == name;

    /// <summary>The lobby is there, and so is what only a new start needs.</summary>
    public static void Approve()
    {
        if (AssetBundleMgr.Instance.GetLoadedABList().Count > 0 && UIMgr.Instance.IsExistUI(nameof(MainUI))
            && !ConfigMgr.Instance.HasLostTables && UpdateTexts.Read().Checking.Length > 0)
            Settings.SetText(TrialKey, Passed + new LocalBundles().Version);
    }

    private static void Try(string version)
    {
        var isNew = Settings.GetText(TrialKey) != Passed + version;
        if (isNew)
        {
            Settings.SetText(TrialKey, version);
            Settings.Save(waitsForDisk: false);
        }
        try
        {
            OpenAll();
            if (isNew)
                JsonConfigParser.CheckBuiltIn();
        }
        catch (Exception e)
        {
            LogUtil.LogError("[BundledContent]The update cannot be played: " + e.Message);
            AssetBundleMgr.Instance.UnloadAllLoadedAB();
        }
    }

    private static bool IsReady(LocalBundles local)
    {
        try
        {
            local.FinishInstall();
            if (!IsRefused(local.Version))
                return VersionUpdateMgr.CanPlay(local);
            LogUtil.LogError("[BundledContent]The last start with this update did not reach the lobby");
            local.ClearAll();
            return false;
        }
        catch (Exception e)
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
