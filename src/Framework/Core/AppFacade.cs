namespace Quillmoor;

/// <summary>Stages of the start. Each value is the progress in percent that the loading screen shows.</summary>
public enum LoadingStage
{
    Unstart = -10,
    VersionUpdate = 0,
    AssetsInit = 20,
    PermanentAssetsInit = 25,
    ConnectLogin = 30,
    PreferencesInit = 60,
    ConfigInit = 70,
    PreloadStart = 80,
    ShowScene = 100,
}

/// <summary>The player who is logged in.</summary>
public sealed class UserInfo
{
    public string Uid { get; set; } = "";

    /// <summary>The secret key of the account.</summary>
    public string? Aid { get; set; }
}

/// <summary>Shows the waiting screen for some seconds, then runs the action.</summary>
public sealed record WaitRequest(double WaitTime = 0, Action? Action = null);

/// <summary>A dialog with one or two buttons.</summary>
public sealed record DialogRequest(string Text, string Confirm, string Cancel, Action? OnConfirm = null, Action? OnCancel = null)
{
    /// <summary>True if confirming has a cost. The green button then cancels.</summary>
    public bool IsRisky { get; init; }
}

/// <summary>Access to the application object and to the screens that every game needs during the start.</summary>
public static class AppFacade
{
    private const double HideDelay = 0.5;

    public static UserInfo? UserInfo
    {
        get => State.UserInfo;
        set => State.UserInfo = value;
    }

    public static LoadingStage LoadingStage => State.Stage;

    public static TCApplication? App => GameRun.Current.FindSingle<TCApplication>();

    private static FacadeState State => GameRun.Current.Single<FacadeState>();

    private static SimpleTimer Later => TimerUtil.GetSimpleTimer();

    public static void Init(TCApplication application)
    {
        GameRun.Current.SetSingle(application);
        application.Init();
        application.Enable();
    }

    public static void Restart() => App?.Restart();

    public static void Quit() => App?.Quit();

    public static void InvokeBeforeStartUp() => App?.Identity.BeforeStartUp?.Invoke();

    public static void InvokeStartUp() => App?.Identity.StartUp?.Invoke();

    public static void InvokeGameStart() => App?.Identity.GameStart?.Invoke();

    public static void ShowLoadingUI() => Send(AppMsg.ShowLoadingUI);

    public static void HideLoadingUI(bool delayed)
    {
        if (delayed)
            Later.AddTimer(HideDelay, static () => Send(AppMsg.HideLoadingUI));
        else
            Send(AppMsg.HideLoadingUI);
    }

    public static void SetLoadingState(LoadingStage stage, bool delayed)
    {
        State.Stage = stage;
        SetLoadingState(stage.ToString(), (int)stage, delayed);
    }

    public static void SetLoadingState(string text, int progress, bool delayed)
    {
        SetLoadingUIText(text);
        SetLoadingUIProgress(progress, delayed);
    }

    public static void SetLoadingUIText(string text) => Send(AppMsg.SetLoadingUIText, text);

    /// <summary>
    /// Sets the loading progress. Delayed steps run one after another, so that the bar moves visibly even if everything is loaded at once.
    /// </summary>
    public static void SetLoadingUIProgress(int progress, bool delayed)
    {
        if (!delayed)
        {
            Send(AppMsg.SetLoadingUIProgress, progress);
            return;
        }
        State.Delay += AppConst.Instance.LoadingProgressStep;
        Later.AddTimer(State.Delay, () => Send(AppMsg.SetLoadingUIProgress, progress));
    }

    public static void SetLoadingUIProgressComplete(bool delayed)
    {
        if (!delayed)
        {
            Send(AppMsg.SetLoadingUIProgressComplete);
            return;
        }
        State.Delay += AppConst.Instance.ProgressCompleteDelay + 2 * AppConst.Instance.LoadingProgressStep;
        Later.AddTimer(State.Delay, static () =>
        {
            State.Delay = 0;
            Send(AppMsg.SetLoadingUIProgressComplete);
        });
    }

    public static void ShowWaitingTimeout(double waitTime, Action? action) =>
        Send(AppMsg.ShowWaitingTimeout, new WaitRequest(waitTime, action));

    public static void ShowWaiting() => Send(AppMsg.ShowWaiting);

    public static void HideWaiting() => Send(AppMsg.HideWaiting);

    /// <summary>Shows a short message in the game.</summary>
    public static void ShowTips(string text) => Send(AppMsg.ShowTips, text);

    /// <summary>Shows a short message with the toast of the platform.</summary>
    public static void ShowToast(string text) => Send(AppMsg.ShowToast, text);

    public static void ShowDialog(DialogRequest dialog) => Send(AppMsg.ShowDialog, dialog);

    private static void Send(Msg msg) => AppDispatcher.Instance.Dispatch(msg);

    private static void Send<P>(Msg<P> msg, P param) => AppDispatcher.Instance.Dispatch(msg, param);

    private sealed class FacadeState
    {
        public UserInfo? UserInfo { get; set; }

        public LoadingStage Stage { get; set; } = LoadingStage.Unstart;

        /// <summary>Seconds until the last delayed step.</summary>
        public double Delay { get; set; }
    }
}
