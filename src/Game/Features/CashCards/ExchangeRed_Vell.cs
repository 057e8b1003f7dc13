namespace Quillmoor;

/// <summary>Tells when a cash card may have become ready to be exchanged.</summary>
public static class ExchangeRed_Vell
{
    private const string OpenedKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.openExchange_VellUICount);

    public static void Init()
    {
        CtrlDispatcher.Instance.AddListener(CtrlMsg.GiftsSwitchChanged, Announce);
        ModelDispatcher.Instance.AddListener(ModelMsg.SpecCoinChanged, Announce);
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.CardExchanged_Vell, Announce);
        ValueChangeDispatcher<int>.Instance.AddListener(OpenedKey, Announce);
    }

    public static bool CheckAllCard() =>
        PlayerDataMgr.Instance.card_VellDic.Values.Any(static card => card.VO != null && card.CheckCanExchange());

    private static void Announce() => UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CardBadgeChanged_Vell);
}
