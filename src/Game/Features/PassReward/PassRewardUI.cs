using static Quillmoor.G009_passReward;

namespace Quillmoor;

/// <summary>Shows the bonus at the end of a level and the number of remaining blocks.</summary>
public sealed class PassRewardUI : BaseUI<com_passReward>
{
    private const int Blinks = 6;
    private const double BlinkSeconds = 0.1;

    public void ShowData(PassRewardData data)
    {
        Panel.Reward.SetText(ScoreSystem.TextOf(data.Reward));
        Panel.Remain.SetText(data.Remain);
    }

    /// <summary>Blinks and ends visible. Only the alpha changes, so that the mask keeps blocking clicks.</summary>
    public void Blink() => GameRun.Current.Tweens.Run(Blinks * BlinkSeconds, part => Panel.Alpha = (int)(part * Blinks) % 2).For(Panel)
        .Then(() => Panel.Alpha = 1);

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(animated: false, sound: "");
        info.MaskColor = SKColors.Transparent;
    }

    protected override void OnOpenBefore() => ShowData(Ctrl<PassRewardUICtrl>().Param);
}

public sealed class PassRewardUICtrl() : ScreenCtrl<PassRewardUI, PassRewardData>(UICtrlMsg.PassRewardOpen, UICtrlMsg.PassRewardClose)
{
    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.PassRewardShow, Blink);
        UICtrlDispatcher.AddListener(UICtrlMsg.PassRewardUpdate, ShowData);
    }

    private void Blink() => View?.Blink();

    private void ShowData(PassRewardData data) => View?.ShowData(data);
}
