using static Quillmoor.CS611_googleplayCard;

namespace Quillmoor;

/// <summary>Offers a store card for a video. When it is won, small cards fly into the large one.</summary>
public sealed class GPCardCongratulationUI : BaseUI<com_gpCardCongratulations>
{
    protected override UIButton BackButton => Panel.NoThanks;

    public void PlayReward()
    {
        Panel.Watch.Visible = Panel.NoThanks.Visible = false;
        Panel.FlyMove.Play(Finish);
    }

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false, sound: GameAudioConst.PrizePopup);

    protected override void OnCreate() => Panel.Watch.OnClick(Ctrl<GPCardCongratulationUICtrl>().WatchAd);

    protected override void OnOpen()
    {
        Panel.Value.SetText("$ " + Ctrl<GPCardCongratulationUICtrl>().GetRewardValue().ToString("F2", CultureInfo.InvariantCulture));
        Panel.ShowMove.Play();
    }

    protected override void OnClose() => Ctrl<GPCardCongratulationUICtrl>().Param?.OnClose?.Invoke();

    private void Finish()
    {
        ModelDispatcher.Dispatch(ModelMsg.GPCardRewardEnded);
        RequestClose();
    }
}

public sealed class GPCardCongratulationUICtrl()
    : ScreenCtrl<GPCardCongratulationUI, GPCardRewardArgs?>(UICtrlMsg.GPCardCongratulationOpen, UICtrlMsg.GPCardCongratulationClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenGPCard;

    protected override bool OpensEmpty => true;

    public override void OpenUI()
    {
        if (View != null || !GPCardExchangeModel.CanAddGooglePlayCard())
        {
            LogUtil.Log($"[{Name}] OpenUI()  {(View != null ? "ui != null return" : "CanAddGooglePlayCard = false")} ");
            return;
        }
        ChannelMgr.Instance.SendEvent(EventNames.googleplayCard_ui_popup_level);
        base.OpenUI();
    }

    public float GetRewardValue() => Param?.Value ?? GPCardExchangeModel.GetNextValue();

    public void WatchAd()
    {
        RewardUtil.WatchVideoSucceed(OnAdResult);
        ChannelMgr.Instance.SendEvent(EventNames.googleplayCard_ad_click);
        Param?.OnAdClick?.Invoke();
    }

    private void OnAdResult()
    {
        GPCardExchangeModel.AddReward(Param?.Value);
        View?.PlayReward();
        ChannelMgr.Instance.SendEvent(EventNames.googleplayCard_ad_success);
        Param?.OnRewarded?.Invoke();
    }
}
