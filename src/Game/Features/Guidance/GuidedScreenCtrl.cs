namespace Quillmoor;

/// <summary>The controller of a screen that keeps out of the tutorial's way, unless the tutorial counts on it.</summary>
public abstract class GuidedScreenCtrl<T>(uint openId, uint closeId) : ScreenCtrl<T>(openId, closeId) where T : BaseUI, new()
{
    protected static GuidanceModel Guidance => Model<GuidanceModel>();

    /// <summary>The tutorial is in charge.</summary>
    protected virtual bool IsGuidanceOn => Guidance.IsGuiding;

    public override void OpenUI(object? param = null)
    {
        if (!IsGuidanceOn || Guidance.IsGuidedUI(typeof(T).Name))
            base.OpenUI(param);
    }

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
