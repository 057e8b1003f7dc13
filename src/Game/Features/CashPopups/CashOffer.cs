namespace Quillmoor;

/// <summary>A random amount of cash that a popup offers. Players whose highest cash balance was large must watch a video for it.</summary>
internal sealed class CashOffer
{
    private readonly double amount;

    /// <summary>The cash if it needs no video. It is paid even if the player closes the popup or the game without a click on the button.</summary>
    private readonly Payment? won;

    public CashOffer(BaseUI popup)
    {
        (amount, var row, _) = ExchangeUtil.GetPayPalReward(PayPalOutputType.Normal);
        StatisticCtrl.RecordPayPalImpression();
        if (!ExchangeUtil.IsVideoCard(row))
            won = RewardUtil.WinCash(amount).ShownBy(popup);
    }

    /// <summary>Shows the amount and the card of the player's country.</summary>
    public void Show(UIText text, UILoader icon, UILoader card, UIRichText explanation, UIButton claim)
    {
        text.SetText(ExchangeUtil.GetLocalMoneyText(amount, roundOff: false));
        icon.Texture = ExchangeUtil.GetCountryIcon(slot: 1);
        card.Texture = ExchangeUtil.GetCountryCard(slot: 1);
        explanation.SetPicture("icon", icon.Texture);
        explanation.SetPicture("card", card.Texture);
        claim.GetController("way")!.SelectedIndex = won == null ? 1 : 0;
    }

    public void Claim(BaseUI popup)
    {
        StatisticCtrl.RecordPayPalClick();
        if (won == null)
            RewardUtil.WatchVideoSucceed(() => Collect(popup));
        else
            Collect(popup);
    }

    private void Collect(BaseUI popup)
    {
        if (popup.IsClosed)
            return;
        StatisticCtrl.RecordPayPalRewardSuccess();
        RewardUtil.Fly(won ?? RewardUtil.WinCash(amount));
        popup.RequestClose();
    }
}
