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

    /// <summary>An open sign-in shows the new day by itself.</summary>
    private static void OfferNewDay()
    {
        if (NetState.Instance.IsMainSceneShown && !UIMgr.Instance.OpenUIs.Any(static screen => screen is SignUI))
            CoroutineMgr.Instance.StartRoutine(OfferAtRest());
    }

    /// <summary>Midnight knows nothing of moves and of other screens.</summary>
    private static IEnumerator OfferAtRest()
    {
        yield return new WaitUntil(static () => GamePlayWorld.Current is { IsAtRest: true } && GamePlayWorld.IsBoardSeen);
        Offer();
    }

    private static void Offer()
    {
        if (!Model<GuidanceModel>().IsGuiding && Model<SignModel>().CanSign)
            UICtrlDispatcher.Dispatch(UICtrlMsg.SignOpen);
    }
}
