using static Quillmoor.G015_freeDiamonds;

namespace Quillmoor;

/// <summary>A gift of diamonds. Some amounts cost a video.</summary>
public sealed class FreeDiamondUI : BaseUI<com_freeDiamonds>
{
    private DiamondOutputVO? row;
    private int amount;

    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: GameAudioConst.PrizePopup);

    protected override void OnCreate() => Panel.Claim.SetClick(Claim);

    protected override void OnOpenBefore()
    {
        row = RewardUtil.GetDiamondOutputRow();
        amount = RewardUtil.DrawGameValue(row);
    }

    protected override void OnOpen()
    {
        Panel.Amount.SetText("X " + amount.ToString(CultureInfo.InvariantCulture));
        var isVideo = Panel.Hint.Visible = row is { IsVideo: true };
        Panel.Claim.ContStylePage.SelectedPage = isVideo ? "orange" : "green";
        Panel.Claim.IconShown = isVideo;
        Panel.Claim.Icon = "art/icon_video";
    }

    private void Claim()
    {
        if (row is { IsVideo: true })
            RewardUtil.WatchVideoSucceed(Collect);
        else
            Collect();
    }

    private void Collect()
    {
        if (IsClosed)
            return;
        // Saved together with the payment, so that a restart does not offer the level's prize again.
        if (GamePlayWorld.Current is { IsPassRewardOpen: true })
            QMLocalDataCtrl.Instance.NotePassReward();
        RewardUtil.GiveDiamonds(amount);
        RequestClose();
    }
}

public sealed class FreeDiamondUICtrl() : AwaitedCtrl<FreeDiamondUI>(UICtrlMsg.FreeDiamondOpen, UICtrlMsg.FreeDiamondClose);
