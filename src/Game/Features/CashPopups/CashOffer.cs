namespace Quillmoor;

/// <summary>A random amount of cash that a popup offers, for players with much of it only after a video.</summary>
internal sealed class CashOffer
{
    private readonly PayPalCardVO row;
    private readonly double amount;

    public CashOffer()
    {
        (amount, row, _) = ExchangeUtil.GetPayPalReward(PayPalOutputType.Normal);
        StatisticCtrl.RecordPayPalImpression();
    }

    /// <summary>Shows the amount beside the cards of the player's country.</summary>
    public void Show(UIText text, UILoader icon, UILoader card, UIRichText explanation, UIController way)
    {
        text.SetText(ExchangeUtil.GetLocalMoneyText(amount, roundOff: false));
        icon.Texture = ExchangeUtil.GetCountryIcon(slot: 1);
        UIUtil.CenterTogether(icon, text);
        card.Texture = ExchangeUtil.GetCountryCard(slot: 1);
        explanation.SetPicture("icon", icon.Texture);
        explanation.SetPicture("card", card.Texture);
        way.SelectedIndex = ExchangeUtil.IsVideoCard(row) ? 1 : 0;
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
