namespace Quillmoor;

/// <summary>Opens and closes one screen, which gets a parameter. At most one instance is open.</summary>
public abstract class ScreenCtrl<T, P>(Msg<P>? open = null, Msg? close = null) : BaseUICtrl where T : BaseUI, new()
{
    private T? view;

    /// <summary>The parameter with which the screen was opened.</summary>
    public P Param { get; private set; } = default!;

    /// <summary>The screen while it is open or in the queue, otherwise null.</summary>
    protected T? View => view is { IsClosed: false } && (view.Root != null || view.IsWaiting) ? view : null;

    /// <summary>If true, the screen opens when the queued screens before it are closed.</summary>
    protected virtual bool IsQueued => false;

    protected virtual bool CanOpen => true;

    /// <summary>True if the screen can open without a parameter.</summary>
    protected virtual bool OpensEmpty => typeof(P).IsValueType;

    public override BaseMsg? GetOpenMsg(string uiName) => open;

    public override BaseMsg? GetCloseMsg(string uiName) => close;

    public virtual void OpenUI(P param)
    {
        if (View == null)
            Param = param;
        OpenUI();
    }

    /// <summary>Opens the screen with the last parameter.</summary>
    public override void OpenUI()
    {
        if (View != null || (Param is null && !OpensEmpty) || !CanOpen)
            return;
        view = CreateView();
        view.UIName = typeof(T).Name;
        view.Create(this);
        if (IsQueued)
            view.OpenSequence();
        else
            view.Open();
    }

    public override void CloseUI()
    {
        var closing = View;
        view = null;
        closing?.Close();
    }

    /// <summary>Closes the screen as well, because its close button no longer works.</summary>
    public override void Dispose()
    {
        if (View != null)
            CloseUI();
        base.Dispose();
    }

    /// <summary>Creates the screen. Override it to choose between several classes.</summary>
    protected virtual T CreateView() => new();

    protected override void AddListeners()
    {
        if (open != null)
            UICtrlDispatcher.AddListener(open, OpenUI);
        if (close != null)
            UICtrlDispatcher.AddListener(close, CloseUI);
    }
}

/// <summary>The controller of a screen without a parameter.</summary>
public abstract class ScreenCtrl<T>(Msg? open = null, Msg? close = null) : ScreenCtrl<T, ValueTuple>(open, close) where T : BaseUI, new();
