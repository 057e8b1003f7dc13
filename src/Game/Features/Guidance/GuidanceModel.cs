namespace Quillmoor;

/// <summary>The tutorial: which of its steps may be shown, which are done, and which screens may stay open meanwhile.</summary>
public sealed class GuidanceModel : BaseModel
{
    private readonly HashSet<int> doneSteps = [];
    private readonly List<string> guidedUINames = [];

    /// <summary>The step that runs, or null.</summary>
    public GuidanceStep? CurrentStep { get; set; }

    public bool IsGuiding => CurrentStep != null;

    /// <summary>A step was shown and the tutorial has not been ended since.</summary>
    public bool IsGuidanceShown { get; private set; }

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public bool IsGuidedUI(string uiName) => guidedUINames.Contains(uiName);

    public bool IsStepDone(int id) => doneSteps.Contains(id);

    public bool CanShowStep(int id) =>
        CommonActivityVOStatic.isOpenGuidance && Player.isNeedGuidance && !IsStepDone(id) && (FindRow(id)?.condition?.All(IsStepDone) ?? true);

    public GuidanceRequest CreateRequest(int id, GuidanceTipSide tipSide = GuidanceTipSide.UP, bool showMask = true) =>
        new(this, id, CanShowStep(id) ? FindRow(id) : null, tipSide, showMask);

    /// <summary>Counts a step as done without showing it.</summary>
    public void PassStep(int id)
    {
        if (!CanShowStep(id))
            return;
        StartStep(id);
        CompleteCurrentStep();
    }

    /// <summary>Steps that their row names as archived never come again, others not before the next start.</summary>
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

    /// <summary>Lets a screen stay open during steps until it closes by itself.</summary>
    public void AddUIGuidance(string uiName, string ctrlName)
    {
        guidedUINames.Add(uiName);
        if (ModuleMgr.GetUICtrl(ctrlName)?.GetCloseMsg(uiName) is { } close)
            UICtrlDispatcher.AddOnceListener(close, () => RemoveUIGuidance(uiName));
    }

    public void RemoveUIGuidance(string uiName) => guidedUINames.Remove(uiName);

    /// <summary>Whoever shows the last step calls it: until then screens that are not guided stay shut.</summary>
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

    /// <summary>Only players who began with the tutorial get it.</summary>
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

/// <summary>A step that runs.</summary>
public sealed record GuidanceStep(int Id);
