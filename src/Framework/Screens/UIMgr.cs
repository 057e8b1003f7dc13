namespace Quillmoor;

/// <summary>Creates, shows, animates, queues and closes screens.</summary>
public sealed partial class UIMgr : BaseMonoMgr<UIMgr>
{
    private readonly List<BaseUI> openUIs = [];
    private readonly List<BaseUI> closingUIs = [];
    private readonly List<BaseUI> updateUIs = [];
    private readonly List<BaseUI> sceneBlockers = [];
    private readonly List<UISequenceItem> sequence = [];
    private readonly UIMaskPool masks = new();
    private uint openCounter;
    private bool isDisposingAll;

    /// <summary>All open screens, in the order in which they were opened.</summary>
    public IReadOnlyList<BaseUI> OpenUIs => openUIs;

    public int GetExistDynamicUICount => openUIs.Count;

    public uint GetCurrUIOpenCumsumId => openCounter;

    public BaseUI? GetDynamicUI(string uiName) => openUIs.Find(ui => ui.UIName == uiName);

    /// <summary>Returns the open screen that contains an object, or null.</summary>
    public BaseUI? GetUIAround(UIObject? item)
    {
        for (; item != null; item = item.Parent)
        {
            if (openUIs.Find(ui => ui.Root == item) is { } found)
                return found;
        }
        return null;
    }

    public bool IsExistUI(string uiName) => GetDynamicUI(uiName) != null;

    public void CloseAllUI()
    {
        // Use a copy of the list, because closing a screen may open another one. That one stays open.
        foreach (var ui in openUIs.ToArray().Reverse())
            Internal_CloseUI(ui, false);
    }

    /// <summary>Closes all screens without animations. Closing screens cannot open others.</summary>
    public void DisposeAllUI()
    {
        isDisposingAll = true;
        ClearUISequence();
        while (openUIs.Count > 0)
            Internal_CloseUI(openUIs[^1], true);
        while (closingUIs.Count > 0)
            DestroyUI(closingUIs[^1]);
        isDisposingAll = false;
        Run.UI.Packages.RemoveAll();
    }

    public void SwitchSceneCloseAllUI()
    {
        foreach (var ui in openUIs.ToArray().Reverse())
        {
            if (ui.UIInfo.CloseOnSceneSwitch)
                Internal_CloseUI(ui, false);
        }
    }

    public bool IsInSequence(BaseUI ui) => sequence.Exists(item => item.View == ui);

    public void RemoveUISequence(BaseUI ui) => sequence.RemoveAll(item => item.View == ui);

    public void ClearUISequence() => sequence.Clear();

    internal void Internal_OpenUI(BaseUI ui)
    {
        if (!IsStarted || isDisposingAll || openUIs.Contains(ui))
            return;
        if (ui.IsClosed)
        {
            if (ui.Root != null)
                DestroyUI(ui);
            ui.Prepare();
        }
        if (!CreatePanel(ui))
            return;
        openUIs.Add(ui);
        ui.OpenSteps();
        if (!ui.IsClosed)
        {
            AddNormalBaseUI(ui);
            AppDispatcher.Instance.Dispatch(AppMsg.UIOpened, ui);
        }
        // The screen may have closed itself.
        if (ui.IsClosed)
            return;
        if (ui.UIInfo.NeedUpdate)
            updateUIs.Add(ui);
        if (ui.UIInfo.DisableSceneRaycast)
        {
            sceneBlockers.Add(ui);
            SwitchSceneInput();
            ui.Root!.Children.OfType<UITextInput>().FirstOrDefault(Run.UI.CanClick)?.Focus();
        }
        // If two screens open at the same time, only the upper one plays its sound.
        if (!openUIs.Exists(other => other.OpenOrder > ui.OpenOrder && other.UIInfo.Sound.Length > 0))
            AudioMgr.Instance.PlayDynamicEffect(ui.UIInfo.Sound);
        if (HasOpenAnim(ui.UIInfo))
            PlayOpenAnim(ui);
    }

    internal void Internal_OpenUISequence(BaseUI ui)
    {
        sequence.Add(new UISequenceItem(ui));
        OpenHead();
    }

    internal void Internal_CloseUI(BaseUI ui, bool isImmediatelyDispose)
    {
        if (!openUIs.Remove(ui))
        {
            sequence.RemoveAll(item => item.View == ui && !item.IsOpened);
            return;
        }
        RemoveNormalBaseUI(ui);
        updateUIs.Remove(ui);
        ui.CloseBefore();
        ui.OpenTween?.Kill();
        if (isImmediatelyDispose || !UIAnimConfig.CloseAnimEnabled || !ui.UIInfo.CloseAnim)
            DestroyUI(ui);
        else
            PlayCloseAnim(ui);
    }

    internal void Internal_HideUI(BaseUI ui)
    {
        if (ui.Root == null)
            return;
        ui.HideStep();
        AppDispatcher.Instance.Dispatch(AppMsg.UIHidden, ui);
    }

    internal void Internal_DisplayUI(BaseUI ui)
    {
        if (ui.Root == null)
            return;
        ui.DisplayStep();
        AppDispatcher.Instance.Dispatch(AppMsg.UIDisplayed, ui);
    }

    internal SubUIInfo? OpenSubUI(BaseUI parent, string uiName, string packageName, string componentName, bool fitScreen)
    {
        if (parent.Root == null || Run.UI.Packages.Create(packageName, componentName) is not { } panel)
            return null;
        var sub = new SubUIInfo(uiName, packageName, componentName)
        {
            Panel = panel,
            ResName = componentName,
            DisplayName = $"({uiName}){componentName}",
        };
        panel.Name = componentName;
        if (fitScreen)
        {
            panel.Size = Run.UI.Size;
            panel.AddRelation(Run.UI, UIRelation.Height);
        }
        parent.SubUIs.Add(sub);
        parent.Root.AddChild(panel);
        return sub;
    }

    internal void CloseSubUI(BaseUI parent, SubUIInfo sub)
    {
        parent.SubUIs.Remove(sub);
        sub.Panel?.Dispose();
        sub.Panel = null;
    }

    internal void CloseAllSubUI(BaseUI parent)
    {
        for (var i = parent.SubUIs.Count - 1; i >= 0; i--)
            CloseSubUI(parent, parent.SubUIs[i]);
    }

    protected override void OnUpdate()
    {
        for (var i = updateUIs.Count - 1; i >= 0; i--)
        {
            if (i < updateUIs.Count)
                updateUIs[i].UpdateStep();
        }
    }

    private bool CreatePanel(BaseUI ui)
    {
        var info = ui.UIInfo;
        if (ui.UIName.Length == 0)
        {
            LogUtil.LogError($"[UIMgr]Create {ui.GetType().Name} {info.PackageName}/{info.ComponentName} UI Name Is Null");
            return false;
        }
        if (!layers.TryGetValue(info.Layer, out var layer) || Run.UI.Packages.Create(info.PackageName, info.ComponentName) is not { } panel)
            return false;
        panel.Name = ui.ResName = info.ComponentName;
        ui.DisplayName = $"({ui.UIName}){ui.ResName}";
        ui.Root = panel;
        panel.PivotAsAnchor = false;
        panel.Size = Run.UI.Size;
        UIUtil.PrepareButtons(panel);
        if (info.Kind == UIKind.Window)
        {
            ui.Window = new UIComponent { Name = "Window", Opaque = false };
            Run.UI.AddChild(ui.Window);
        }
        if (info.HasMask)
        {
            closingUIs.ForEach(FadeOutMask);
            ui.Mask = masks.Show(panel, info.MaskColor, info.MaskClickClose ? ui.RequestClose : null);
            // A panel without an opening animation fades in together with its mask.
            UIObject fading = HasOpenAnim(info) ? ui.Mask : panel;
            fading.Alpha = 0;
            // Fades in quickly at first. The brightness then stays the same if the mask of another popup fades out at the same time.
            UIUtil.Fade(fading, 1).With(Ease.QuadOut);
        }
        ui.OpenOrder = ++openCounter;
        ui.Layer = info.Layer;
        layer.AddChild(panel);
        return true;
    }

    private void DestroyUI(BaseUI ui)
    {
        closingUIs.Remove(ui);
        FadeOutMask(ui);
        if (sceneBlockers.Remove(ui))
            SwitchSceneInput();
        CloseAllSubUI(ui);
        ui.CloseTween?.Kill();
        ui.Window?.Dispose();
        if (ui.Root != null)
            ResetObjectsOf(ui.Root);
        ui.Root?.Dispose();
        ui.Destroy();
        AppDispatcher.Instance.Dispatch(AppMsg.UIClosed, ui);
        if (sequence is not [var head, ..] || head.View != ui)
            return;
        sequence.Remove(head);
        OpenHead();
    }

    private void FadeOutMask(BaseUI ui)
    {
        if (ui is { Mask: { } mask, Root: { } panel })
            masks.FadeOut(mask, panel);
        ui.Mask = null;
    }

    private void SwitchSceneInput() => CameraMgr.Instance.SetRaycastEnabled(sceneBlockers.Count == 0, nameof(UIMgr));

    private static bool HasOpenAnim(UIInfo info) => UIAnimConfig.OpenAnimEnabled && info.OpenAnim;

    private static void PlayOpenAnim(BaseUI ui)
    {
        var panel = ui.Root!;
        panel.Scale = UIAnimConfig.OpenAnimStartScale;
        ui.OpenTween = ScaleTo(panel, Vector2.One, Ease.BackOut).Then(() =>
        {
            ui.OpenTween = null;
            ui.OpenAnimEnd();
        });
    }

    /// <summary>Plays the closing animation. The screen then ignores touches, but its mask still blocks the objects behind it.</summary>
    private void PlayCloseAnim(BaseUI ui)
    {
        var panel = ui.Root!;
        ui.Mask?.ClearClicks();
        foreach (var child in panel.Children)
            child.Touchable = child == ui.Mask;
        panel.Opaque = false;
        closingUIs.Add(ui);
        ui.CloseTween = ScaleTo(panel, UIAnimConfig.OpenAnimStartScale, Ease.BackIn).Then(() =>
        {
            ui.CloseTween = null;
            ui.CloseAnimEnd();
            DestroyUI(ui);
        });
    }

    private static Tween ScaleTo(UIComponent panel, Vector2 scale, Ease ease)
    {
        panel.Pivot = UIAnimConfig.Half;
        return panel.Run.Tweens.To(() => panel.Scale, value => panel.Scale = value, scale, UIAnimConfig.OpenAnimDuration)
            .With(ease).IgnoreTimeScale().For(panel);
    }

    private void OpenHead()
    {
        if (sequence is not [{ IsOpened: false } head, ..])
            return;
        head.IsOpened = true;
        head.View.Open();
        // If the screen could not be opened, continue with the next one.
        if (head.View.Root == null && sequence.Remove(head))
            OpenHead();
    }
}
