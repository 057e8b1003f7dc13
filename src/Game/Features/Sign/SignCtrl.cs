namespace Quillmoor;

/// <summary>Offers the day's reward when the lobby opens.</summary>
public sealed class SignCtrl : BaseCtrl
{
    /// <summary>Late, so that it lies above the lobby's own screens.</summary>
    protected override void AddListeners() => CtrlDispatcher.AddLateListener(CtrlMsg.MainSceneStart, OnMainSceneStart);

    private static void OnMainSceneStart()
    {
        if (!Model<GuidanceModel>().IsGuiding && Model<SignModel>().CanSign)
            UICtrlDispatcher.Dispatch(UICtrlMsg.SignOpen);
    }
}

public sealed class SignUICtrl : GuidedScreenCtrl<SignUI>
{
    protected override uint OpenId => UICtrlMsg.SignOpen;

    protected override uint CloseId => UICtrlMsg.SignClose;

    protected override bool IsQueued => true;

    protected override bool IsGuidanceOn => Guidance.IsGuidanceShown;
}
