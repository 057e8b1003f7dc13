namespace Quillmoor;

/// <summary>Sets up the log and the input, reads the build info and starts the game.</summary>
public sealed class EngineLauncher : SingletonMonoSimple<EngineLauncher>
{
    /// <summary>Runs the callback before it returns, once the event system exists.</summary>
    public void Init(Action onLaunched)
    {
        InitAssistSetting();
        LogUtil.LogFormat("[EngineLauncher]Awake Time:{0}", Run.Clock.RealTime);
        FrameRoots.Create(FrameRoots.EventSystem).Add<EngineEventSystem>();
        LogUtil.Log("[EngineLauncher]Launcher EngineEventSystem");
        AppInfo.Instance.Load();
        LogUtil.LogFormat("[EngineLauncher]ParseAppInfo Time:{0}", Run.Clock.RealTime);
        onLaunched();
    }

    public void InitAssistSetting()
    {
        var settings = AssistSetting.Instance;
        LogUtil.EnableLog(settings.IsEnableLog, JsonUtil.ToJson);
        if (!settings.IsUseLogViewer)
            return;
        new SceneObject("Reporter", Object) { Active = settings.IsEnableLog }.Add<LogViewer>();
        LogUtil.Log("[EngineLauncher]Launcher Reporter");
    }
}

/// <summary>Enables and disables all input of the game.</summary>
public sealed class EngineEventSystem : SingletonMonoSimple<EngineEventSystem>
{
    protected override void OnWake()
    {
        base.OnWake();
        LogUtil.Log("[EngineEventSystem]Init");
    }

    protected override void OnEnable() => Run.Input.Enabled = true;

    protected override void OnDisable() => Run.Input.Enabled = false;
}
