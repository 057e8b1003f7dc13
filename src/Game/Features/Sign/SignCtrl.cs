namespace Quillmoor;

/// <summary>Offers the day's reward when the lobby opens, and when a new day begins there.</summary>
public sealed class SignCtrl : BaseCtrl
{
    /// <summary>Late, so that it lies above the lobby's own screens.</summary>
    protected override void AddListeners()
    {
        CtrlDispatcher.AddLateListener(CtrlMsg.MainSceneStart, Offer);
        CtrlDispatcher.AddListener(CtrlMsg.LoginDaysChanged, OfferNewDay);
    }

    private static void OfferNewDay()
    {
        if (NetState.Instance.IsMainSceneShown)
            Offer();
    }

    private static void Offer()
    {
        if (!Model<GuidanceModel>().IsGuiding && Model<SignModel>().CanSign)
            UICtrlDispatcher.Dispatch(UICtrlMsg.SignOpen);
    }
}
