namespace Quillmoor;

/// <summary>The application object of the framework. Handles focus, pause, quit, restart and the keys Home and Escape.</summary>
public abstract class TCApplication : Component
{
    public abstract IAppIdentity Identity { get; }

    public bool IsAppQuit { get; private set; }

    public bool IsRestart { get; private set; }

    public int RestartCount { get; private set; }

    public bool IsAppFocus { get; private set; }

    public bool IsAppPause { get; private set; }

    /// <summary>Server time in seconds at the last loss of focus.</summary>
    public long LastFocusFlaseTime { get; private set; }

    public virtual void Init()
    {
        LogUtil.Log("[Application]Init " + Identity.ProductName);
        IsAppFocus = true;
    }

    public virtual void Enable()
    {
        LogUtil.Log("[Application]Enable " + Identity.ProductName);
        FrameRoots.Set(FrameRoots.Application, Object);
        FrameRoots.Create(FrameRoots.EngineSingleton);
    }

    /// <summary>Disposes the game at the end of the frame and starts it again.</summary>
    public virtual void Restart()
    {
        LogUtil.Log("[Application]Restart");
        IsRestart = true;
        RestartCount++;
        StartRoutine(RestartSteps());
    }

    public virtual void Quit() => Run.Quit();

    public virtual void OnClickAppHome() => ClickKey(AppMsg.ClickAppHome, nameof(OnClickAppHome));

    public virtual void OnClickAppEscape() => ClickKey(AppMsg.ClickAppEscape, nameof(OnClickAppEscape));

    protected override bool QuitsFirst => true;

    /// <summary>Disposes screens, modules and managers, in this order.</summary>
    protected abstract void DisposeAll();

    protected override void OnUpdate()
    {
        if (Run.Input.WentDown(Key.Home))
            OnClickAppHome();
        if (Run.Input.WentDown(Key.Escape))
            OnClickAppEscape();
    }

    protected override void OnFocus(bool hasFocus)
    {
        LogUtil.Log("[Application]OnApplicationFocus: " + hasFocus);
        IsAppFocus = hasFocus;
        if (hasFocus)
        {
            MainThreadDispatcher.Instance.Dispatch(MainThreadMsg.ApplicationFocusIn);
            return;
        }
        LastFocusFlaseTime = TimeMgr.Instance.GetServerTimestamp();
        AppDispatcher.Instance.Dispatch(AppMsg.ApplicationFocusOut);
    }

    protected override void OnPause(bool isPaused)
    {
        LogUtil.Log("[Application]OnApplicationPause: " + isPaused);
        IsAppPause = isPaused;
        if (isPaused)
            AppDispatcher.Instance.Dispatch(AppMsg.ApplicationPause);
        else
            MainThreadDispatcher.Instance.Dispatch(MainThreadMsg.ApplicationResumeFromPause);
    }

    protected override void OnQuit()
    {
        LogUtil.Log("[Application]OnApplicationQuit");
        IsAppQuit = true;
        AppDispatcher.Instance.Dispatch(AppMsg.ApplicationQuit);
        DisposeAll();
    }

    private static void ClickKey(Msg msg, string name)
    {
        AppDispatcher.Instance.Dispatch(msg);
        LogUtil.Log("[Application]" + name);
    }

    private IEnumerator RestartSteps()
    {
        yield return WaitCache.EndOfFrame;
        // Managers are disposed first, because they still use objects that the sweep destroys.
        DisposeAll();
        RestartSweep.Run(Run);
        // Start the new game in the same frame, so that queued work of other threads finds it.
        Enable();
    }
}
