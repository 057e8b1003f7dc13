namespace Quillmoor;

/// <summary>Base class of all screens. Its controller creates a new instance each time the screen opens.</summary>
public abstract class BaseUI : MessageUser
{
    private readonly ListenerRecorder listening = new();
    private readonly HashSet<Action> sharedClicks = [];
    private BaseUICtrl? uiCtrl;
    private DynamicAssetLoader? assetLoader;

    /// <summary>The unique name of the screen. A screen without a name does not open.</summary>
    public string UIName { get; set; } = "";

    public string ResName { get; internal set; } = "";

    public string DisplayName { get; internal set; } = "";

    public UIInfo UIInfo { get; private set; } = new();

    /// <summary>Number of the screen in the order in which screens were opened.</summary>
    public uint OpenOrder { get; internal set; }

    public UILayer Layer { get; internal set; } = UILayer.None;

    /// <summary>The component of the screen. Typed screens use <c>Panel</c>.</summary>
    public UIComponent? Root { get; internal set; }

    public UIComponent? Window { get; internal set; }

    public UIGraph? Mask { get; internal set; }

    public List<SubUIInfo> SubUIs { get; } = [];

    public bool IsOpen { get; private set; }

    public bool IsVisible { get; private set; }

    public bool IsClosed { get; private set; }

    /// <summary>True while the screen waits in the queue.</summary>
    public bool IsWaiting => UIMgr.IsInSequence(this);

    /// <summary>
    /// The button that closes the screen, by default the child <c>close</c>. Add a click handler only if it does something else. The Escape key
    /// clicks it while the screen is the top popup.
    /// </summary>
    protected internal virtual UIButton? BackButton => (SubUIs.LastOrDefault()?.Panel ?? Root)?.GetChild("close") as UIButton;

    internal Tween? OpenTween { get; set; }

    internal Tween? CloseTween { get; set; }

    /// <summary>Loads assets for this screen. They are released when the screen closes.</summary>
    protected DynamicAssetLoader AssetLoader => assetLoader ??= new DynamicAssetLoader();

    protected static UIMgr UIMgr => UIMgr.Instance;

    /// <summary>Returns the controller of the screen.</summary>
    protected T Ctrl<T>() where T : BaseUICtrl => (T)uiCtrl!;

    /// <summary>Sets the controller and reads the screen's settings.</summary>
    public void Create(BaseUICtrl? ctrl)
    {
        uiCtrl = ctrl;
        Prepare();
    }

    public void Open() => UIMgr.Internal_OpenUI(this);

    /// <summary>Opens the screen when all screens before it in the queue are closed.</summary>
    public void OpenSequence() => UIMgr.Internal_OpenUISequence(this);

    public void Close()
    {
        if (!IsClosed)
            UIMgr.Internal_CloseUI(this, false);
    }

    public void Hide() => UIMgr.Internal_HideUI(this);

    public void Display() => UIMgr.Internal_DisplayUI(this);

    public SubUIInfo? OpenSubUI(string uiName, string packageName, string componentName, bool fitScreen) =>
        UIMgr.OpenSubUI(this, uiName, packageName, componentName, fitScreen);

    public SubUIInfo? OpenSubUI(string uiName, string componentName, bool fitScreen) =>
        OpenSubUI(uiName, UIInfo.PackageName, componentName, fitScreen);

    public void CloseSubUI(SubUIInfo sub) => UIMgr.CloseSubUI(this, sub);

    public void CloseAllSubUI() => UIMgr.CloseAllSubUI(this);

    /// <summary>Asks the controller to close the screen.</summary>
    public void RequestClose() => uiCtrl?.RequestClose(UIName);

    public BaseMsg? GetOpenMsg() => UIInfo.OpenMsg ??= uiCtrl?.GetOpenMsg(UIName);

    public BaseMsg? GetCloseMsg() => UIInfo.CloseMsg ??= uiCtrl?.GetCloseMsg(UIName);

    /// <summary>Returns the layer that contains the panel.</summary>
    public UILayer GetLayerFromParent() =>
        Root?.Parent is { } parent && Enum.IsDefined(typeof(UILayer), parent.Name) ? Enum.Parse<UILayer>(parent.Name) : UILayer.None;

    public int GetSortIndex() => Root == null ? -1 : Root.Parent?.GetChildIndex(Root) ?? -1;

    /// <summary>Adds the same click handler to every button of the screen. The close button still closes the screen.</summary>
    public void SetAllButtonClick(Action call, UIComponent? panel = null)
    {
        sharedClicks.Add(call);
        foreach (var child in (panel ?? Root)?.Children ?? [])
        {
            if (child is UIButton button)
                button.OnClick(call);
            else if (child is UIComponent inner)
                SetAllButtonClick(call, inner);
        }
    }

    /// <summary>
    /// Runs the opening steps until one of them closes the screen. If a step fails, the screen closes, because its buttons may not work.
    /// </summary>
    internal void OpenSteps()
    {
        foreach (var step in new[] { OnCreate, OnOpenBefore, OnOpen })
        {
            if (!IsClosed && !Step(step))
                UIMgr.Internal_CloseUI(this, true);
        }
        if (!IsClosed && BackButton is { } button && !button.HasOtherHandlers(sharedClicks))
            button.OnClick(RequestClose);
        StepWhileOpen(() => listening.Record(AddListeners));
        StepWhileOpen(() => listening.Record(AddServerListeners));
        IsOpen = !IsClosed;
        if (IsClosed)
            listening.RemoveAll();
    }

    internal void OpenAnimEnd() => Step(OnOpenAnimEnd);

    internal void CloseBefore()
    {
        listening.RemoveAll();
        Step(OnClose);
        IsClosed = true;
    }

    internal void CloseAnimEnd() => Step(OnCloseAnimEnd);

    internal void Destroy()
    {
        assetLoader?.UnloadLoadedAssets();
        assetLoader?.Dispose();
        assetLoader = null;
        Step(OnDestroy);
        Step(UnbindManagers);
        IsOpen = IsVisible = false;
        Root = Window = null;
        IsClosed = true;
    }

    internal void HideStep()
    {
        IsVisible = false;
        Root!.Visible = false;
        Step(OnHide);
    }

    internal void DisplayStep()
    {
        IsVisible = true;
        Root!.Visible = true;
        Step(OnShow);
    }

    internal void SwitchLanguage()
    {
        if (Root is not { IsDisposed: false })
            return;
        Root.Run.UI.Packages.TranslateAll(Root);
        StepWhileOpen(OnLanguageChanged);
    }

    internal void UpdateStep()
    {
        if (!IsClosed)
            GameRun.Current.Guard(static ui => ui.OnRefresh(), this, UIName);
    }

    /// <summary>Resets the screen before it opens, so that it can open more than once.</summary>
    internal void Prepare()
    {
        BindManagers();
        OnPreInit();
        IsOpen = IsVisible = IsClosed = false;
        UIInfo = new UIInfo();
        FillInfo(UIInfo);
        OnConfig(UIInfo);
        OnBindModels();
    }

    protected virtual void BindManagers() { }

    protected virtual void UnbindManagers() { }

    protected virtual void OnPreInit() { }

    /// <summary>Sets how the screen is shown.</summary>
    protected abstract void OnConfig(UIInfo info);

    protected virtual void OnBindModels() { }

    /// <summary>Runs once when the component exists. Add click handlers and set texts here.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnOpenBefore() { }

    /// <summary>Runs before <see cref="AddListeners"/>.</summary>
    protected virtual void OnOpen() { }

    protected virtual void OnOpenAnimEnd() { }

    protected virtual void OnClose() { }

    /// <summary>Runs after the closing animation, if there is one.</summary>
    protected virtual void OnCloseAnimEnd() { }

    protected virtual void OnDestroy() { }

    protected virtual void OnHide() { }

    protected virtual void OnShow() { }

    /// <summary>Runs in every frame if <see cref="UIInfo.NeedUpdate"/> is set.</summary>
    protected virtual void OnRefresh() { }

    protected virtual void OnLanguageChanged() { }

    /// <summary>Add message listeners here. They are removed when the screen closes.</summary>
    protected virtual void AddListeners() { }

    protected virtual void AddServerListeners() { }

    private protected virtual void FillInfo(UIInfo info) { }

    /// <summary>Runs a step. Logs an exception and returns false.</summary>
    private bool Step(Action step) => GameRun.Current.Guard(step, UIName);

    private void StepWhileOpen(Action step)
    {
        if (!IsClosed)
            Step(step);
    }
}

/// <summary>A screen for the component <typeparamref name="T"/>.</summary>
public abstract class BaseUI<T> : BaseUI where T : UIComponent
{
    public T Panel => (T)Root!;

    private protected override void FillInfo(UIInfo info)
    {
        info.PackageName = typeof(T).DeclaringType?.Name ?? "";
        info.ComponentName = typeof(T).Name;
    }
}
