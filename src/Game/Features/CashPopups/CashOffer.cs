namespace Quillmoor;

/// <summary>A random amount of cash that a popup offers. Players whose highest cash balance was large must watch a video for it.</summary>
internal sealed class CashOffer
{
    private readonly PayPalCardVO row;
    private readonly double amount;

    public CashOffer()
    {
        (amount, row, _) = ExchangeUtil.GetPayPalReward(PayPalOutputType.Normal);
        StatisticCtrl.RecordPayPalImpression();
    }

    /// <summary>Shows the amount and the card of the player's country.</summary>
    public void Show(UIText text, UILoader icon, UILoader card, UIRichText explanation, UIButton claim)
    {
        text.SetText(ExchangeUtil.GetLocalMoneyText(amount, roundOff: false));
        icon.Texture = ExchangeUtil.GetCountryIcon(slot: 1);
        card.Texture = ExchangeUtil.GetCountryCard(slot: 1);
        explanation.SetPicture("icon", icon.Texture);
        explanation.SetPicture("card", card.Texture);
        claim.GetController("way")!.SelectedIndex = ExchangeUtil.IsVideoCard(row) ? 1 : 0;
    }

    public void Claim(BaseUI popup)
    {
        StatisticCtrl.RecordPayPalClick();
        if (ExchangeUtil.IsVideoCard(row))
            RewardUtil.WatchVideoSucceed(() => Collect(popup));
        else
            Collect(popup);
    }

    private void Collect(BaseUI popup)
    {
        if (popup.IsClosed)
            return;
        StatisticCtrl.RecordPayPalRewardSuccess();
        RewardUtil.GiveCash(amount);
        popup.RequestClose();
    }
}
