namespace Quillmoor;

/// <summary>The start of the game, up to the lobby. Each stage begins when the one before has ended.</summary>
public sealed class MainScene : BaseScene
{
    private const double NoLimit = uint.MaxValue;
    private const double LoadingLimit = 120_000;
    private const double OfflineDelay = 6;

    private static readonly string[] TimedStages =
    [
        EventNames.dlld_connectlogin_1, EventNames.dlld_preferencesinit_2, EventNames.dlld_configinit_3, EventNames.dlld_loadcomplete_4,
        EventNames.dlld_gamestart_5,
    ];

    /// <summary>Assets to load before the main screen. None so far.</summary>
    private readonly Dictionary<string, LoadKind> preloads = [];

    public override int SceneIndex => SceneMgr.MainSceneIndex;

    public override int PreloadId => SceneMgr.MainSceneIndex;

    private static AppConst Settings => AppConst.Instance;

    private static bool IsNewUser => ProjectApplication.Instance.IsNewInstall;

    private static SimpleTimer Later => TimerUtil.GetSimpleTimer();

    private static ChannelMgr Stats => ChannelMgr.Instance;

    protected override void OnEnter()
    {
        Stats.SendEventValue(EventNames.dlld_framelaunch_0, (int)(GameRun.Current.Clock.RealTime * 1000));
        foreach (var name in TimedStages)
            Stats.StartTimedEvent(name);
        NetState.Instance.IsMainSceneShown = false;
        SetStage(LoadingStage.VersionUpdate);
    }

    protected override void OnExit() => LoadPipelineMgr.Instance.UnloadPreLoad(PreloadId);

    protected override void OnSceneLoaded(object? param)
    {
        Stats.SendEvent(EventNames.init_loading_page);
        StartForUser(EventNames.login_succeed);
        StartForUser(EventNames.loading_time);
        StartUpAppProcess();
        Later.AddTimer(Settings.SceneSwitchDelay, Channel.Current.HideSplashPage);
    }

    private static void StartForUser(string name)
    {
        Stats.StartTimedEvent(name);
        if (IsNewUser)
            Stats.StartTimedEvent("new_user_" + name);
    }

    private void StartUpAppProcess()
    {
        LogUtil.Log("[MainScene]Start Up App Process");
        AppDispatcher.Instance.Dispatch(AppMsg.StartUpAppProcess);
        StartCrashReports();
        if (Settings.UseContentPath || ProjectApplication.Instance.IsRestart)
            InitAssets();
        else
            VersionUpdateMgr.Instance.StartUpProcess(OnUpdated);
    }

    private static void StartCrashReports()
    {
        var (channel, identity) = (Channel.Current, AppIdentity.Instance);
        CrashReportInit.Instance.Configure((channel.IsDebug() ? "debug_" : "") + channel.GetLang(), channel.GetVer() ?? "", channel.GetAid() ?? "");
        CrashReportInit.Instance.Init(identity.CrashIdAndroid, identity.CrashIdIOS);
    }

    /// <summary>Restarts the game after an update, because it has already read old content.</summary>
    private void OnUpdated()
    {
        if (VersionUpdateMgr.Instance.HasNewContent)
            GameMgr.Restart();
        else
            InitAssets();
    }

    private void InitAssets()
    {
        AppDispatcher.Instance.AddOnceListener(AppMsg.AssetsInited, OnAssetsInit);
        LogUtil.Log("[MainScene]Init Assets");
        SetStage(LoadingStage.AssetsInit);
        ResMgr.Instance.InitAssets();
    }

    private void OnAssetsInit()
    {
        AppDispatcher.Instance.AddOnceListener(AppMsg.PermanentAssetsInited, OnPermanentAssetsInit);
        SetStage(LoadingStage.PermanentAssetsInit);
        ResMgr.Instance.InitPermanentAssets();
    }

    private void OnPermanentAssetsInit()
    {
        Stats.EndTimedEvent(EventNames.dlld_connectlogin_1, NoLimit);
        SetStage(LoadingStage.ConnectLogin);
        if (PlayerDataMgr.Instance.IsLoaded)
        {
            OnLoginReady();
            return;
        }
        CtrlDispatcher.Instance.AddOnceListener(CtrlMsg.FirstLoginDone, OnLoginReady);
        CtrlDispatcher.Instance.AddOnceListener(CtrlMsg.OfflineLoginDone, OnLoginReady);
        LoginCtrl.Instance.CheckLocalCache();
        LoginCtrl.Instance.ConnectLogin();
        if (AppIdentity.Instance.WeakNetworkMode)
            Later.AddTimer(OfflineDelay, AttemptWeakNetworkMode);
    }

    /// <summary>Continues with the data of the last login if the server did not answer in time. If that data is incomplete, opens the reconnect screen.</summary>
    private static void AttemptWeakNetworkMode()
    {
        if (WSNetMgr.Instance.IsOnline || LoginCtrl.Instance.IsApkUpdatePending)
            return;
        if (WeakNetworkCtrl.Instance.CanOfflineLogin())
        {
            LogUtil.Log("[MainScene]Can Offline Login");
            WeakNetworkCtrl.EnterOfflineLogin();
        }
        else
        {
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ReconnectShow);
        }
    }

    private void OnLoginReady()
    {
        Stats.EndTimedEvent(EventNames.dlld_preferencesinit_2, NoLimit);
        CtrlDispatcher.Instance.RemoveOnceListener(CtrlMsg.FirstLoginDone, OnLoginReady);
        CtrlDispatcher.Instance.RemoveOnceListener(CtrlMsg.OfflineLoginDone, OnLoginReady);
        CtrlDispatcher.Instance.AddOnceListener(CtrlMsg.PreferencesReady, OnPreferencesInit);
        SetStage(LoadingStage.PreferencesInit);
        PlayerDataMgr.Instance.LoadFromLogin();
    }

    private void OnPreferencesInit()
    {
        Stats.EndTimedEvent(EventNames.dlld_configinit_3, NoLimit);
        SetStage(LoadingStage.ConfigInit);
        if (Settings.LocalConfig && ConfigMgr.Instance.IsClientConfigStarted)
        {
            OnConfigInit();
            return;
        }
        AppDispatcher.Instance.AddOnceListener(AppMsg.ClientConfigParsed, OnConfigInit);
        ConfigMgr.Instance.StartClientConfig();
    }

    private void OnConfigInit()
    {
        AppDispatcher.Instance.AddOnceListener(AppMsg.SetLoadingUIProgressComplete, OnLoadComplete);
        SetStage(LoadingStage.PreloadStart);
        LoadPipelineMgr.Instance.PreLoad(PreloadId, AssetLoader, preloads, static (_, _) => { }, OnPreloadDone);
    }

    private static void OnPreloadDone()
    {
        SetStage(LoadingStage.ShowScene);
        AppFacade.SetLoadingUIProgressComplete(Settings.ShowLoadingProgress);
    }

    private void OnLoadComplete()
    {
        Stats.EndTimedEvent(EventNames.dlld_loadcomplete_4, NoLimit);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.LoadComplete);
        Later.AddTimer(Settings.LoadCompleteDelay, GameStart);
    }

    private static void GameStart()
    {
        ReportLoadingStats();
        AudioMgr.Instance.InitDefaultButtonClickSound(SoundNames.ui_ButtonDefault);
        AudioMgr.Instance.PlayBGM(SoundNames.bgm_MainScene);
        AppFacade.InvokeGameStart();
        ModuleMgr.Instance.AllModuleGameStart();
        ShowScene();
        HideLoadingUI(delayed: false);
        Stats.EndTimedEvent(EventNames.dlld_gamestart_5, NoLimit);
    }

    private static void ReportLoadingStats()
    {
        InfoCtrl.SendPushToken();
        Stats.ApplySdkChannel();
        Stats.EndTimedEvent(EventNames.loading_time, LoadingLimit);
        if (IsNewUser)
        {
            Stats.SendEvent(EventNames.new_user_init_loading_page);
            Stats.EndTimedEvent(EventNames.new_user_loading_time, LoadingLimit);
        }
        Stats.SendEvent(EventNames.init_main_page);
        if (IsNewUser)
            Stats.SendEvent(EventNames.new_user_init_main_page);
    }

    private static void ShowScene()
    {
        LogUtil.Log("<color=green>[MainScene]ShowScene</color>");
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.MainSceneInit);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.MainSceneStart);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.MainSceneAfterStart);
        NetState.Instance.IsMainSceneShown = true;
        GameRun.Current.Guard(BundledContent.ContinueTrial, nameof(BundledContent));
        if (PlayerDataMgr.Instance.haveBeenGameStart)
            return;
        PlayerDataMgr.Instance.haveBeenGameStart = true;
        PlayerDataMgr.Instance.FlushAll();
    }

    private static void SetStage(LoadingStage stage) => AppFacade.SetLoadingState(stage, Settings.ShowLoadingProgress);
}
