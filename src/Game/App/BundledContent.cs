namespace Quillmoor;

/// <summary>
/// Replaces the program's content with the bundles of the last update. New bundles are on trial until the lobby has been open for a minute, or until
/// the player closes the game there. If the game crashes before that, or if the lobby lacks content, the next start deletes them and never installs
/// them again.
/// </summary>
internal static class BundledContent
{
    /// <summary>Stores the version on trial, or <see cref="Passed"/> and the approved version.</summary>
    private const string TrialKey = "BundledContent_trial";
    private const string Passed = "passed ";

    /// <summary>The time in the lobby after which a crash no longer counts against the bundles.</summary>
    private const double TrialSeconds = 60;

    private static StoredSettings Settings => GameRun.Current.Settings;

    /// <summary>Opens all bundles or none, because content of two versions does not fit together.</summary>
    public static void Open()
    {
        var local = new LocalBundles();
        if (!VersionUpdateMgr.IsOfOtherBuild && IsReady(local))
            Try(local.Version);
        GameRun.Current.UI.Reload();
    }

    /// <summary>Returns true if this version is on trial or has failed.</summary>
    public static bool IsRefused(string version) => version.Trim() is { Length: > 0 } name && Settings.GetText(TrialKey) == name;

    /// <summary>Continues the trial when the lobby opens, also after a start without the server.</summary>
    public static void ContinueTrial()
    {
        if (AssetBundleMgr.Instance.GetLoadedABList().Count == 0)
            return;
        var version = new LocalBundles().Version;
        if (HasPassed(version))
            return;
        BeginTrial(version);
        TimerUtil.GetSimpleTimer().AddTimer(TrialSeconds, Approve);
    }

    /// <summary>Approves the bundles if the lobby is open and the content for the next start is complete.</summary>
    private static void Approve()
    {
        if (AssetBundleMgr.Instance.GetLoadedABList().Count > 0 && UIMgr.Instance.IsExistUI(nameof(MainUI))
            && GamePlayWorld.Current?.LevelEntity != null && !ConfigMgr.Instance.HasLostTables && UpdateTexts.Read().Checking.Length > 0)
            Settings.SetText(TrialKey, Passed + new LocalBundles().Version);
    }

    private static void Try(string version)
    {
        var isNew = !HasPassed(version);
        if (isNew)
        {
            BeginTrial(version);
            AppDispatcher.Instance.AddOnceListener(AppMsg.ApplicationQuit, Approve);
            AppDispatcher.Instance.AddOnceListener(AppMsg.ApplicationQuit, PostponeTrial);
            AppDispatcher.Instance.AddOnceListener(AppMsg.NetUnreachable, PostponeTrial);
        }
        try
        {
            OpenAll();
            if (isNew)
                JsonConfigParser.CheckBuiltIn();
        }
        catch (Exception e)
        {
            LogUtil.LogError("[BundledContent]The update cannot be used: " + e.Message);
            AssetBundleMgr.Instance.UnloadAllLoadedAB();
        }
    }

    private static bool HasPassed(string version) => Settings.GetText(TrialKey) == Passed + version;

    /// <summary>Marks the version, so that the next start deletes it if the game crashes.</summary>
    private static void BeginTrial(string version)
    {
        Settings.SetText(TrialKey, version);
        Settings.Save(waitsForDisk: false);
    }

    /// <summary>Repeats the trial in the next start if the server is unreachable, or if the player closes the game while it loads.</summary>
    private static void PostponeTrial()
    {
        // If not even the first stage has begun, the start has failed.
        if (AppFacade.LoadingStage != LoadingStage.Unstart && !NetState.Instance.IsMainSceneShown)
            Settings.Delete(TrialKey);
    }

    private static bool IsReady(LocalBundles local)
    {
        try
        {
            local.FinishInstall();
            if (!IsRefused(local.Version))
                return VersionUpdateMgr.CanPlay(local);
            LogUtil.LogError("[BundledContent]The last start with this update has failed");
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
