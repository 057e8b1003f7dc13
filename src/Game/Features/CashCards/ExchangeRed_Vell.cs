namespace Quillmoor;

/// <summary>Controls the red dot of the cash button. It shows that the player can buy a card.</summary>
public static class ExchangeRed_Vell
{
    private const string OpenedKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.openExchange_VellUICount);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public static void Init()
    {
        CtrlDispatcher.Instance.AddListener(CtrlMsg.GiftsSwitchChanged, Announce);
        ModelDispatcher.Instance.AddListener(ModelMsg.SpecCoinChanged, Announce);
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.CardExchanged_Vell, Announce);
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.StarterConditionFinished, Announce);
        ValueChangeDispatcher<int>.Instance.AddListener(OpenedKey, Announce);
    }

    /// <summary>Returns true if the player can buy a card. Before the first card is redeemed, only that card counts.</summary>
    public static bool CheckAllCard() => Player.isEnd_old
        ? Player.card_VellDic.Values.Any(static card => card.VO != null && card.CheckCanExchange())
        : CommonUtil.Instance.IsGiftsOn() && Player.isFinishCondition_old && Player.cardData_old.CheckCanExchange();

    private static void Announce() => UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CardBadgeChanged_Vell);
}
