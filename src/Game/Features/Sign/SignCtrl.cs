namespace Quillmoor;

/// <summary>Opens the daily sign-in when the lobby opens, and when a new day begins in the lobby.</summary>
public sealed class SignCtrl : BaseCtrl
{
    /// <summary>Uses a late listener, so that the sign-in opens above the lobby's own screens.</summary>
    protected override void AddListeners()
    {
        CtrlDispatcher.AddLateListener(CtrlMsg.MainSceneStart, Offer);
        CtrlDispatcher.AddListener(CtrlMsg.LoginDaysChanged, OfferNewDay);
    }

    /// <summary>Opens the sign-in on a new day. An open sign-in refreshes itself.</summary>
    private static void OfferNewDay()
    {
        if (NetState.Instance.IsMainSceneShown && !UIMgr.Instance.OpenUIs.Any(static screen => screen is SignUI))
            CoroutineMgr.Instance.StartRoutine(OfferWhenIdle());
    }

    /// <summary>Waits until the board is idle and no screen covers it, because a new day can begin during a move.</summary>
    private static IEnumerator OfferWhenIdle()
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
