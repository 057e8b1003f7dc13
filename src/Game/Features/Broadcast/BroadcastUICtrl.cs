namespace Quillmoor;

/// <summary>Shows broadcasts of the server while the lobby is open and the game has the focus.</summary>
public sealed class BroadcastUICtrl() : ScreenCtrl<BroadcastUI>(UICtrlMsg.BroadcastOpen, UICtrlMsg.BroadcastClose)
{
    private const double ClosingTime = 1.5;
    private const string SettingsLost = "A file of the game was damaged: some of your progress may be missing";

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenBroadcast;

    protected override bool CanOpen => !Messages.IsEmpty;

    private static BroadcastModel Messages => Model<BroadcastModel>();

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.BroadcastAdded, Receive);
        CtrlDispatcher.AddListener(CtrlMsg.ShowBroadcasts, ShowIfQueued);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneAfterStart, Start);
        MainThreadDispatcher.Instance.AddListener(MainThreadMsg.ApplicationFocusIn, ShowIfQueued);
    }

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddListener<S2C_broadcast>(OnBroadcast);

    private void Start()
    {
        if (GameRun.Current.Settings.WereLost)
            Messages.Enqueue(new S2C_broadcast_data { pri = 2, msg = new BroadcastMsg { def = SettingsLost } });
        ShowIfQueued();
    }

    private void OnBroadcast(S2C_broadcast answer)
    {
        if (string.IsNullOrEmpty(answer.err) && answer.data is { } broadcast)
            Receive(broadcast);
    }

    /// <summary>Queues a message. An open banner shows it automatically, a closing banner has to finish first.</summary>
    private void Receive(S2C_broadcast_data broadcast)
    {
        Messages.Enqueue(broadcast);
        if (!NetState.Instance.IsMainSceneShown || AppFacade.App is not { IsAppFocus: true })
            return;
        if (View is { IsClosed: false, IsClosing: true })
            TimerUtil.GetSimpleTimer().AddTimer(ClosingTime, ShowIfQueued);
        else
            ShowIfQueued();
    }

    private void ShowIfQueued()
    {
        if (GameFlags.Instance.ShowBroadcast)
            OpenUI();
    }
}
