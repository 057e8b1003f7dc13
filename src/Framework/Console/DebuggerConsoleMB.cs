namespace Quillmoor;

/// <summary>The developer console. Shows a small button with the frame rate, or a window with pages.</summary>
public sealed class DebuggerConsoleMB : Component
{
    public const string Key_DebuggerConsoleMB_Width = nameof(Key_DebuggerConsoleMB_Width);
    public const string Key_DebuggerConsoleMB_Height = nameof(Key_DebuggerConsoleMB_Height);
    public const string Key_DebuggerConsoleMB_WindowScale = nameof(Key_DebuggerConsoleMB_WindowScale);
    public const double DefaultWindowScale = 2;
    public static readonly SKRect DefaultIconRect = SKRect.Create(10, 10, 40, 30);
    public static readonly SKRect DefaultWindowRect = SKRect.Create(10, 10, 450, 650);

    private const string LogPage = "Console";
    private readonly DebuggerWindowManager windows = new() { ActiveWindow = true };
    private readonly FpsCounter fpsCounter = new(0.5);
    private DebuggerView? view;
    private double windowScale = DefaultWindowScale;

    /// <summary>The console of this game, or null.</summary>
    public static DebuggerConsoleMB? Debugger => GameRun.Current.FindSingle<DebuggerConsoleMB>() is { IsAlive: true } made ? made : null;

    /// <summary>True while the console is visible and its pages are updated.</summary>
    public bool ActiveWindow { get => windows.ActiveWindow; set => windows.ActiveWindow = value; }

    /// <summary>True for the window, false for the small button.</summary>
    public bool ShowFullWindow { get; set; }

    public SKRect IconRect { get; set; } = DefaultIconRect;

    public SKRect WindowRect { get; set; } = DefaultWindowRect;

    /// <summary>The scale of the console. It is stored.</summary>
    public double WindowScale
    {
        get => windowScale;
        set
        {
            windowScale = value;
            Run.Settings.SetFloat(Key_DebuggerConsoleMB_WindowScale, value);
        }
    }

    public double CurrentFps => fpsCounter.CurrentFps;

    public ConsoleLog Log => Run.Single<ConsoleLog>();

    internal ConsoleWindow LogWindow { get; } = new();

    public DebuggerWindowGroup Root => windows.Root;

    /// <summary>True in a release build. The console then contains only the log and has no small button.</summary>
    internal bool HasOnlyLog { get; private set; }

    public void RegisterDebuggerWindow(string path, DebuggerWindow? window, params object[] args) =>
        windows.RegisterDebuggerWindow(path, window, args);

    public bool UnregisterDebuggerWindow(string path) => Root.UnregisterDebuggerWindow(path);

    public DebuggerWindow? GetDebuggerWindow(string path) => Root.GetDebuggerWindow(path);

    public bool SelectDebuggerWindow(string path) => Root.SelectDebuggerWindow(path);

    public void GetRecentLogs(List<LogNode>? results, int count = int.MaxValue) => Log.GetRecentLogs(results, count);

    /// <summary>Opens the window on the log page.</summary>
    public void ShowLog()
    {
        (Enabled, ShowFullWindow) = (true, true);
        SelectDebuggerWindow(LogPage);
    }

    /// <summary>Replaces the window with the small button. In a release build, hides the console.</summary>
    public void Minimize()
    {
        ShowFullWindow = false;
        Enabled &= !HasOnlyLog;
    }

    public void ResetLayout()
    {
        (IconRect, WindowRect) = (DefaultIconRect, DefaultWindowRect);
        WindowScale = DefaultWindowScale;
    }

    protected override void OnWake()
    {
        Run.SetSingle(this);
        Log.Listen();
        HasOnlyLog = IChannel.IsRelease;
        RegisterDebuggerWindow(LogPage, LogWindow);
        if (HasOnlyLog)
            return;
        foreach (var (path, page) in DebuggerPages.Create(this))
            RegisterDebuggerWindow(path, page);
    }

    protected override void OnUpdate()
    {
        windows.Update(Run.Clock.Delta, Run.Clock.UnscaledDelta);
        fpsCounter.Update(Run.Clock.UnscaledDelta);
        if (!ActiveWindow)
            Hide();
        else
            (view ??= new DebuggerView(this)).Refresh();
    }

    protected override void OnDisable() => Hide();

    protected override void OnDestroy() => windows.Shutdown();

    private void Hide()
    {
        view?.Dispose();
        view = null;
    }
}
