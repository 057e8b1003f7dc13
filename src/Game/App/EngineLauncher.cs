namespace Quillmoor;

/// <summary>Sets up log and input, reads what the build is, and enters the game.</summary>
public sealed class EngineLauncher : SingletonMonoSimple<EngineLauncher>
{
    /// <summary>The callback runs inside this call, when launcher and event system exist.</summary>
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

/// <summary>Switches all pointer input of the game.</summary>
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
