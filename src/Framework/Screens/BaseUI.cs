namespace Quillmoor;

/// <summary>
/// A screen: which component it shows, how, and what happens at each step of its life. Its controller makes a new one for every opening.
/// </summary>
public abstract class BaseUI : MessageUser
{
    private readonly ListenerRecorder listening = new();
    private BaseUICtrl? uiCtrl;
    private DynamicAssetLoader? assetLoader;

    /// <summary>The registered name. A screen without one is not opened.</summary>
    public string UIName { get; set; } = "";

    public string ResName { get; internal set; } = "";

    public string DisplayName { get; internal set; } = "";

    public UIInfo UIInfo { get; private set; } = new();

    /// <summary>Higher for a screen that has opened later.</summary>
    public uint OpenOrder { get; internal set; }

    public UILayer Layer { get; internal set; } = UILayer.None;

    /// <summary>The component as it was made; a typed screen has it as <c>Panel</c>.</summary>
    public UIComponent? Root { get; internal set; }

    public UIComponent? Window { get; internal set; }

    public UIGraph? Mask { get; internal set; }

    public List<SubUIInfo> SubUIs { get; } = [];

    public bool IsOpen { get; private set; }

    public bool IsVisible { get; private set; }

    public bool IsClosed { get; private set; }

    /// <summary>Its turn among the queued screens has not come yet.</summary>
    public bool IsWaiting => UIMgr.IsInSequence(this);

    /// <summary>What the Escape key presses while the screen is the top popup.</summary>
    protected internal virtual UIButton? BackButton => (SubUIs.LastOrDefault()?.Panel ?? Root)?.GetChild("close") as UIButton;

    internal Tween? OpenTween { get; set; }

    internal Tween? CloseTween { get; set; }

    /// <summary>Loads for this screen; what it loaded goes with the screen.</summary>
    protected DynamicAssetLoader AssetLoader => assetLoader ??= new DynamicAssetLoader();

    protected static UIMgr UIMgr => UIMgr.Instance;

    /// <summary>The controller that drives the screen.</summary>
    protected T Ctrl<T>() where T : BaseUICtrl => (T)uiCtrl!;

    /// <summary>Binds the screen to the controller that drives it and asks for its settings.</summary>
    public void Create(BaseUICtrl? ctrl)
    {
        uiCtrl = ctrl;
        Prepare();
    }

    public void Open() => UIMgr.Internal_OpenUI(this);

    /// <summary>Opens it once the screens queued before it are closed.</summary>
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

    /// <summary>Asks the controller to close the screen, as a click on the mask does.</summary>
    public void RequestClose() => uiCtrl?.RequestClose(UIName);

    public BaseMsg? GetOpenMsg() => UIInfo.OpenMsg ??= uiCtrl?.GetOpenMsg(UIName);

    public BaseMsg? GetCloseMsg() => UIInfo.CloseMsg ??= uiCtrl?.GetCloseMsg(UIName);

    /// <summary>The layer in which the panel hangs now.</summary>
    public UILayer GetLayerFromParent() =>
        Root?.Parent is { } parent && Enum.IsDefined(typeof(UILayer), parent.Name) ? Enum.Parse<UILayer>(parent.Name) : UILayer.None;

    public int GetSortIndex() => Root == null ? -1 : Root.Parent?.GetChildIndex(Root) ?? -1;

    /// <summary>Gives every button of the screen the same call, once.</summary>
    public void SetAllButtonClick(Action call, UIComponent? panel = null)
    {
        foreach (var child in (panel ?? Root)?.Children ?? [])
        {
            if (child is UIButton button)
                button.OnClick(call);
            else if (child is UIComponent inner)
                SetAllButtonClick(call, inner);
        }
    }

    /// <summary>The steps end when one of them closes the screen. One that fails would leave buttons without a use, so the screen goes.</summary>
    internal void OpenSteps()
    {
        foreach (var step in new[] { OnCreate, OnOpenBefore, OnOpen })
        {
            if (!IsClosed && !Step(step))
                UIMgr.Internal_CloseUI(this, true);
        }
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

    /// <summary>Begins afresh, also after the screen was destroyed.</summary>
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

    /// <summary>Takes references to models and managers.</summary>
    protected virtual void BindManagers() { }

    protected virtual void UnbindManagers() { }

    protected virtual void OnPreInit() { }

    /// <summary>Says how the screen is shown.</summary>
    protected abstract void OnConfig(UIInfo info);

    protected virtual void OnBindModels() { }

    /// <summary>The component exists: wire its buttons and fill its texts.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnOpenBefore() { }

    /// <summary>Runs before the listeners are added.</summary>
    protected virtual void OnOpen() { }

    protected virtual void OnOpenAnimEnd() { }

    protected virtual void OnClose() { }

    /// <summary>Runs only after a close animation.</summary>
    protected virtual void OnCloseAnimEnd() { }

    protected virtual void OnDestroy() { }

    protected virtual void OnHide() { }

    /// <summary>Runs when a hidden screen is shown again.</summary>
    protected virtual void OnShow() { }

    /// <summary>Runs every frame for a screen with <see cref="UIInfo.NeedUpdate"/>.</summary>
    protected virtual void OnRefresh() { }

    protected virtual void OnLanguageChanged() { }

    /// <summary>What is listened to here ends with the screen.</summary>
    protected virtual void AddListeners() { }

    protected virtual void AddServerListeners() { }

    private protected virtual void FillInfo(UIInfo info) { }

    /// <summary>A step that fails is logged and gives false.</summary>
    private bool Step(Action step) => GameRun.Current.Guard(step, UIName);

    private void StepWhileOpen(Action step)
    {
        if (!IsClosed)
            Step(step);
    }
}

/// <summary>A screen of one component; package and name follow from the component's class.</summary>
public abstract class BaseUI<T> : BaseUI where T : UIComponent
{
    public T Panel => (T)Root!;

    private protected override void FillInfo(UIInfo info)
    {
        info.PackageName = typeof(T).DeclaringType?.Name ?? "";
        info.ComponentName = typeof(T).Name;
    }
}
