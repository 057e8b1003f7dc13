namespace Quillmoor;

/// <summary>The application object of the game. It registers and starts all parts and enters the first scene.</summary>
public sealed class ProjectApplication : TCApplication
{
    private const string HDKey = "Application_isHDMode";
    private const string HFRKey = "Application_isHFRMode";
    private const int NormalFrameRate = 45;
    private const int HighFrameRate = 60;

    private bool isHDMode = true;

    /// <summary>The application object, or null after the game has quit.</summary>
    public static ProjectApplication Instance
    {
        get
        {
            var run = GameRun.Current;
            var made = run.FindSingle<ProjectApplication>();
            if (made is { IsAlive: false, IsAppQuit: true })
                return null!;
            if (made is not { IsAlive: true })
                run.SetSingle(made = FrameRoots.Create(FrameRoots.Application).Add<ProjectApplication>());
            return made;
        }
    }

    public override IAppIdentity Identity => AppIdentity.Instance;

    /// <summary>True during the first run after the installation.</summary>
    public bool IsNewInstall { get; private set; }

    /// <summary>True for full resolution, false for 90 % in each direction.</summary>
    public bool IsHDMode
    {
        get => isHDMode;
        set
        {
            isHDMode = value;
            PrefsUtil.WriteBool(HDKey, value);
            ApplyHDMode();
        }
    }

    /// <summary>True for 60 frames per second, false for 45.</summary>
    public bool IsHFRMode
    {
        set
        {
            PrefsUtil.WriteBool(HFRKey, value);
            ApplyFrameRate(value ? HighFrameRate : NormalFrameRate);
        }
    }

    public override void Init()
    {
        base.Init();
        IsNewInstall = !PrefsUtil.HasKey(PrefsKeyConst.App_isNewInstall);
        if (IsNewInstall)
            PrefsUtil.WriteInt(PrefsKeyConst.App_isNewInstall, 1);
    }

    public override void Enable()
    {
        AppFacade.InvokeBeforeStartUp();
        base.Enable();
        // Creates both now, because other threads use them but only the main thread can create them.
        _ = ThreadMgr.Instance;
        _ = ChannelDispatcher.Instance;
        SDKInit.Init();
        TweenUtil.Init();
        AppConst.Instance.Init(AppInfo.Instance.AppVersion);
        if (AppConst.Instance.AppFlag)
        {
            Run.Log.Enabled = AppConst.Instance.EngineLogEnabled;
            ApplyFrameRate(NormalFrameRate);
        }
        ManagerTable.Register();
        if (!AppConst.Instance.UseContentPath)
            BundledContent.Open();
        Registrations.Run();
        AppFacade.InvokeStartUp();
        GlobalMgr.Instance.StartUp();
        var version = VersionMgr.Instance;
        AppConst.Instance.CopyGlobalSettings(version.IsRelease, version.ChannelType, version.AppVersionParts);
        if (AppConst.Instance.AppFlag)
        {
            isHDMode = PrefsUtil.ReadBool(HDKey, true);
            ApplyHDMode();
            ApplyFrameRate(PrefsUtil.ReadBool(HFRKey, true) ? HighFrameRate : NormalFrameRate);
        }
        StartUpGameMain();
    }

    /// <summary>Destroys the board first, so that it does not react to closing screens.</summary>
    protected override void DisposeAll()
    {
        FrameRoots.Find(FrameRoots.GamePlay)?.DestroyNow();
        UIMgr.Instance.DisposeAllUI();
        ModuleMgr.Instance.DisposeAllModule();
        GlobalMgr.Instance.DisposeAll();
        GlobalMgr.Instance.Dispose();
    }

    private void StartUpGameMain()
    {
        LogUtil.Log("[Application]StartUpGameMain");
        if (IsRestart)
            GameMgr.Instance.EnterMain();
        else
            GameMgr.Instance.InitialMain();
    }

    private void ApplyHDMode() => Run.DrawScale = isHDMode ? 1 : 0.9f;

    private void ApplyFrameRate(int frameRate)
    {
        Run.Clock.TargetFrameRate = frameRate;
        AppConst.Instance.RefreshFrameTime();
    }
}
