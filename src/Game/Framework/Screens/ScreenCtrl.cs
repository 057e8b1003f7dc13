namespace Quillmoor;

/// <summary>The controller of one screen: it opens the screen when none is open, closes it and forgets it.</summary>
public abstract class ScreenCtrl<T> : BaseUICtrl where T : BaseUI, new()
{
    /// <summary>The open screen, or null.</summary>
    protected T? View { get; private set; }

    /// <summary>A feature that this build lacks hears nothing and opens nothing.</summary>
    protected virtual bool IsSwitchedOn => true;

    /// <summary>Waits until the popups that came before it are closed.</summary>
    protected virtual bool IsQueued => false;

    protected virtual uint OpenId => 0;

    protected virtual uint CloseId => 0;

    private bool HasView => View is { IsClosed: false } && (View.Root != null || View.IsWaiting);

    public override uint GetOpenMsgId(string uiName) => OpenId;

    public override uint GetCloseMsgId(string uiName) => CloseId;

    public override void Init()
    {
        if (IsSwitchedOn)
            base.Init();
    }

    public override void Dispose()
    {
        if (IsSwitchedOn)
            base.Dispose();
    }

    public override void OpenUI(object? param = null)
    {
        if (HasView)
            return;
        View = new T { UIName = typeof(T).Name };
        View.Create(this);
        if (IsQueued)
            View.OpenSequence(param);
        else
            View.Open(param);
        // It was refused, or closed itself at once.
        if (!HasView)
            View = null;
    }

    public override void CloseUI(object? param = null)
    {
        var view = View;
        View = null;
        view?.Close();
    }

    protected override void AddListeners()
    {
        if (OpenId != 0)
            UICtrlDispatcher.AddListener(OpenId, OpenUI);
        if (CloseId != 0)
            UICtrlDispatcher.AddListener(CloseId, CloseUI);
    }

    protected override void RemoveListeners()
    {
        UICtrlDispatcher.RemoveListener(OpenId, OpenUI);
        UICtrlDispatcher.RemoveListener(CloseId, CloseUI);
    }
}
