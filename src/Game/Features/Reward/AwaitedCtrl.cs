namespace Quillmoor;

/// <summary>
/// The controller of a popup with a callback. The callback runs when the popup closes. If the popup does not open, or is open already, the callback
/// runs at once.
/// </summary>
public abstract class AwaitedCtrl<T>(Msg<Action?> open, Msg close) : ScreenCtrl<T, Action?>(open, close) where T : BaseUI, new()
{
    private Action? done;

    protected override bool OpensEmpty => true;

    public override void OpenUI(Action? then)
    {
        if (View != null)
        {
            then?.Invoke();
            return;
        }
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
