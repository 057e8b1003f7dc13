namespace Quillmoor;

/// <summary>Opens its screen with a value when none is open, closes it and forgets it.</summary>
public abstract class ScreenCtrl<T, P>(Msg<P>? open = null, Msg? close = null) : BaseUICtrl where T : BaseUI, new()
{
    private T? view;

    /// <summary>What the screen was opened with.</summary>
    public P Param { get; private set; } = default!;

    /// <summary>The screen while it is open or waits for its turn; null once it closes, whoever closed it.</summary>
    protected T? View => view is { IsClosed: false } && (view.Root != null || view.IsWaiting) ? view : null;

    /// <summary>Waits until the popups that came before it are closed.</summary>
    protected virtual bool IsQueued => false;

    protected virtual bool CanOpen => true;

    /// <summary>Whether the screen has something to show when its message brings nothing.</summary>
    protected virtual bool OpensEmpty => typeof(P).IsValueType;

    public override BaseMsg? GetOpenMsg(string uiName) => open;

    public override BaseMsg? GetCloseMsg(string uiName) => close;

    public virtual void OpenUI(P param)
    {
        if (View == null)
            Param = param;
        OpenUI();
    }

    /// <summary>Opens the screen with what it had the last time.</summary>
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
        if (open != null)
            UICtrlDispatcher.AddListener(open, OpenUI);
        if (close != null)
            UICtrlDispatcher.AddListener(close, CloseUI);
    }
}

/// <summary>The controller of a screen that opens by itself.</summary>
public abstract class ScreenCtrl<T>(Msg? open = null, Msg? close = null) : ScreenCtrl<T, ValueTuple>(open, close) where T : BaseUI, new();
