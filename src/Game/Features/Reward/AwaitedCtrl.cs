namespace Quillmoor;

/// <summary>The controller of a popup that somebody waits for: he goes on when it closes, whoever closes it, or at once when it does not open.</summary>
public abstract class AwaitedCtrl<T>(uint openId, uint closeId) : ScreenCtrl<T>(openId, closeId) where T : BaseUI, new()
{
    private Action? done;

    protected virtual bool CanOpen => true;

    public override void OpenUI(object? param = null)
    {
        done += param as Action;
        if (CanOpen)
            base.OpenUI(param);
        if (View == null)
            GoOn();
    }

    public override void CloseUI(object? param = null)
    {
        base.CloseUI(param);
        GoOn();
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.UIClosed, OnClosed);
    }

    private void OnClosed(BaseUI screen)
    {
        if (screen == View)
            CloseUI();
    }

    private void GoOn()
    {
        var waiting = done;
        done = null;
        waiting?.Invoke();
    }
}
