namespace Quillmoor;

/// <summary>The controller of a screen that keeps out of the tutorial's way, unless the tutorial counts on it.</summary>
public abstract class GuidedScreenCtrl<T, P>(Msg<P> open, Msg close) : ScreenCtrl<T, P>(open, close) where T : BaseUI, new()
{
    protected static GuidanceModel Guidance => Model<GuidanceModel>();

    /// <summary>The tutorial is in charge.</summary>
    protected virtual bool IsGuidanceOn => Guidance.IsGuiding;

    protected override bool CanOpen => !IsGuidanceOn || Guidance.IsGuidedUI(typeof(T).Name);

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.GuidanceStepChanged, MakeWay);
    }

    private void MakeWay()
    {
        if (View is { IsClosed: false } view && !Guidance.IsGuidedUI(view.UIName))
            view.RequestClose();
    }
}

/// <summary>The same for a screen that opens by itself.</summary>
public abstract class GuidedScreenCtrl<T>(Msg open, Msg close) : GuidedScreenCtrl<T, ValueTuple>(open, close) where T : BaseUI, new();
