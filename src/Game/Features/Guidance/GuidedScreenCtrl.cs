namespace Quillmoor;

/// <summary>Keeps a screen closed during the tutorial, unless the tutorial uses the screen.</summary>
public abstract class GuidedScreenCtrl<T, P>(Msg<P> open, Msg close) : ScreenCtrl<T, P>(open, close) where T : BaseUI, new()
{
    protected static GuidanceModel Guidance => Model<GuidanceModel>();

    /// <summary>True while the tutorial keeps the screen closed.</summary>
    protected virtual bool IsGuidanceOn => Guidance.IsGuiding;

    protected override bool CanOpen => !IsGuidanceOn || Guidance.IsGuidedUI(typeof(T).Name);

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.GuidanceStepChanged, CloseForGuidance);
    }

    private void CloseForGuidance()
    {
        if (View is { IsClosed: false } view && !Guidance.IsGuidedUI(view.UIName))
            view.RequestClose();
    }
}

/// <summary>Controller of a guided screen that opens without a parameter.</summary>
public abstract class GuidedScreenCtrl<T>(Msg open, Msg close) : GuidedScreenCtrl<T, ValueTuple>(open, close) where T : BaseUI, new();
