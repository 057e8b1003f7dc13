namespace Quillmoor;

/// <summary>Enables the log, logs information about the device and manages the developer tools.</summary>
public sealed class AssistDebugMgr : BaseMonoMgr<AssistDebugMgr>
{
    private DebuggerConsoleMB? console;
    private AssistAppProfilerMB? profiler;

    public bool IsProfilerOn => profiler is { Enabled: true };

    public override void Init()
    {
        base.Init();
        LogUtil.EnableLog(AssistSetting.Instance.IsEnableLog, JsonUtil.ToJson);
        LogUtil.Log(DeviceFacts.Instance.Describe());
        ApplySwitches();
        if (!IChannel.IsRelease)
            Object.Add<DebuggerKey>();
    }

    public void ApplySwitches()
    {
        var settings = AppConst.Instance;
        if (settings is { AssistDebug: true, AssistConsole: true })
            InitConsole();
        if (settings is { AssistDebug: true, AssistProfiler: true })
            InitProfiler();
    }

    /// <summary>Turns the console on or off. If there is none, it is created and turned on.</summary>
    public DebuggerConsoleMB EnabledDebuggerConsole(bool isOn)
    {
        if (console != null)
            console.Enabled = isOn;
        return InitConsole();
    }

    /// <summary>Turns the profiler line on or off. If there is none, it is created and turned on.</summary>
    public AssistAppProfilerMB EnabledAssistAppProfiler(bool isOn)
    {
        if (profiler != null)
            profiler.Enabled = isOn;
        return InitProfiler();
    }

    private DebuggerConsoleMB InitConsole()
    {
        if (console != null)
            return console;
        LogUtil.Log("[AssistDebugMgr]Init AssistConsole");
        return console = new SceneObject("AssistConsole", Object).Add<DebuggerConsoleMB>();
    }

    private AssistAppProfilerMB InitProfiler()
    {
        if (profiler != null)
            return profiler;
        LogUtil.Log("[AssistDebugMgr]Init AssistAppProfiler");
        return profiler = new SceneObject("AssistAppProfiler", Object) { Layer = LayerUtil.UILayer }.Add<AssistAppProfilerMB>();
    }
}

/// <summary>An empty manager for experiments with the framework.</summary>
public sealed class TestMgr : BaseMonoMgr<TestMgr>;
