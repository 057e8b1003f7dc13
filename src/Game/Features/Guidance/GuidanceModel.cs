namespace Quillmoor;

/// <summary>State of the tutorial: the current step, the finished steps and the screens that may be open during it.</summary>
public sealed class GuidanceModel : BaseModel
{
    private readonly HashSet<int> doneSteps = [];
    private readonly List<string> guidedUINames = [];

    /// <summary>The active step, or null.</summary>
    public GuidanceStep? CurrentStep { get; set; }

    public bool IsGuiding => CurrentStep != null;

    /// <summary>True from the first step that is shown until <see cref="EndGuidance"/>.</summary>
    public bool IsGuidanceShown { get; private set; }

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public bool IsGuidedUI(string uiName) => guidedUINames.Contains(uiName);

    public bool IsStepDone(int id) => doneSteps.Contains(id);

    public bool CanShowStep(int id) =>
        CommonActivityVOStatic.isOpenGuidance && Player.isNeedGuidance && !IsStepDone(id) && (FindRow(id)?.condition?.All(IsStepDone) ?? true);

    public GuidanceRequest CreateRequest(int id, GuidanceTipSide tipSide = GuidanceTipSide.UP, bool showMask = true) =>
        new(this, id, CanShowStep(id) ? FindRow(id) : null, tipSide, showMask);

    /// <summary>Completes a step without showing it.</summary>
    public void PassStep(int id)
    {
        if (!CanShowStep(id))
            return;
        StartStep(id);
        CompleteCurrentStep();
    }

    /// <summary>Completes the current step. The steps in <c>isArchive</c> of its row never return. Other finished steps can return after a restart.</summary>
    public void CompleteCurrentStep()
    {
        if (CurrentStep is not { } step)
        {
            LogUtil.LogError("出错, 新手引导没有下一步!");
            return;
        }
        LogUtil.Log("新手引导下一步:" + step.Id);
        if (FindRow(step.Id)?.isArchive is { Length: > 0 } archived)
        {
            foreach (var id in archived)
                Player.guidanceOverIds.TryAdd(id, id);
            Player.SaveField(nameof(Player.guidanceOverIds));
            Player.FlushAll();
        }
        doneSteps.Add(step.Id);
        CurrentStep = null;
        UICtrlDispatcher.Dispatch(UICtrlMsg.GuidanceStepFinished, step);
    }

    /// <summary>Allows a screen to open and stay open during the tutorial, until it is closed.</summary>
    public void AddUIGuidance(string uiName, string ctrlName)
    {
        guidedUINames.Add(uiName);
        if (ModuleMgr.GetUICtrl(ctrlName)?.GetCloseMsg(uiName) is { } close)
            UICtrlDispatcher.AddOnceListener(close, () => RemoveUIGuidance(uiName));
    }

    public void RemoveUIGuidance(string uiName) => guidedUINames.Remove(uiName);

    /// <summary>Ends the tutorial. Must be called after the last step, because some screens cannot open before.</summary>
    public void EndGuidance()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.GuidanceClose);
        UICtrlDispatcher.Dispatch(UICtrlMsg.GuidanceEnded);
        IsGuidanceShown = false;
    }

    internal void Show(GuidanceRequest request)
    {
        IsGuidanceShown = true;
        StartStep(request.Id);
        UICtrlDispatcher.Dispatch(UICtrlMsg.GuidanceOpen, request);
        UICtrlDispatcher.Dispatch(UICtrlMsg.GuidanceShown, request.Id);
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, Prepare);

    private static GuidanceVO? FindRow(int id) => GuidanceVOModel.Instance.HasId(id) ? GuidanceVOModel.Instance.GetVO(id) : null;

    private void StartStep(int id) => UICtrlDispatcher.Dispatch(UICtrlMsg.GuidanceStepChanged, CurrentStep = new GuidanceStep(id));

    /// <summary>Switches the tutorial on for new players. Players who started with a version before <c>MinGuidanceVer</c> do not get it.</summary>
    private void Prepare()
    {
        doneSteps.UnionWith(Player.guidanceOverIds.Keys);
        var version = Channel.Current.GetVerCode();
        if (!Player.haveBeenGameStart && CommonActivityVOStatic.isOpenGuidance)
        {
            Player.isNeedGuidance = true;
            Player.newUserVer = version;
        }
        if (Player.newUserVer <= 0)
            Player.newUserVer = version;
        if (!CommonActivityVOStatic.isOpenGuidance || Player.newUserVer < CommonActivityVOStatic.MinGuidanceVer)
            Player.isNeedGuidance = false;
        LogUtil.Log($"游戏开始数据:{Player.isNeedGuidance},用户版本:{Player.newUserVer}");
    }
}

public sealed record GuidanceStep(int Id);
