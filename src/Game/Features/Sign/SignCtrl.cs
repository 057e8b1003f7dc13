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
