namespace Quillmoor;

/// <summary>The controller of a popup that somebody waits for: he goes on when it closes, whoever closes it, or at once when it does not open.</summary>
public abstract class AwaitedCtrl<T>(Msg<Action?> open, Msg close) : ScreenCtrl<T, Action?>(open, close) where T : BaseUI, new()
{
    private Action? done;

    protected override bool OpensEmpty => true;

    public override void OpenUI(Action? then)
    {
        done += then;
        base.OpenUI(then);
        if (View == null)
            GoOn();
    }

    public override void CloseUI()
    {
        base.CloseUI();
        GoOn();
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.UIClosed, OnClosed);
    }

    private void OnClosed(BaseUI screen)
    {
        if (screen is T && View == null)
            GoOn();
    }

    private void GoOn()
    {
        var waiting = done;
        done = null;
        waiting?.Invoke();
    }
}
