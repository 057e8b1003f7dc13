namespace Quillmoor;

/// <summary>The controller of one screen: it opens the screen when none is open, closes it and forgets it. An id of 0 is none.</summary>
public abstract class ScreenCtrl<T>(uint openId = 0, uint closeId = 0) : BaseUICtrl where T : BaseUI, new()
{
    private T? view;

    /// <summary>The screen while it is open or waits for its turn; null once it closes, whoever closed it.</summary>
    protected T? View => view is { IsClosed: false } && (view.Root != null || view.IsWaiting) ? view : null;

    /// <summary>Waits until the popups that came before it are closed.</summary>
    protected virtual bool IsQueued => false;

    public override uint GetOpenMsgId(string uiName) => openId;

    public override uint GetCloseMsgId(string uiName) => closeId;

    public override void OpenUI(object? param = null)
    {
        if (View != null)
            return;
        view = CreateView();
        view.UIName = typeof(T).Name;
        view.Create(this);
        if (IsQueued)
            view.OpenSequence(param);
        else
            view.Open(param);
    }

    public override void CloseUI(object? param = null)
    {
        var closing = View;
        view = null;
        closing?.Close();
    }

    /// <summary>The screen goes too: nobody would hear its close button any more.</summary>
    public override void Dispose()
    {
        if (View != null)
            CloseUI();
        base.Dispose();
    }

    /// <summary>Overridden where a screen has several looks.</summary>
    protected virtual T CreateView() => new();

    protected override void AddListeners()
    {
        if (openId != 0)
            UICtrlDispatcher.AddListener(openId, OpenUI);
        if (closeId != 0)
            UICtrlDispatcher.AddListener(closeId, CloseUI);
    }
}
