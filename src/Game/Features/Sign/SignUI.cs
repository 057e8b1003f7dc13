using static Quillmoor.G020_signIn;

namespace Quillmoor;

/// <summary>Shows the rewards of the daily sign-in. The last day has a panel of its own below the others.</summary>
public sealed class SignUI : BaseUI<com_signIn>
{
    private SignModel model = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: GameAudioConst.PrizePopup);

    protected override void OnBindModels() => model = Model<SignModel>();

    protected override void OnCreate() => Panel.Claim.OnClick(model.Sign);

    protected override void OnOpen() => Refresh();

    protected override void AddListeners()
    {
        UICtrlDispatcher.AddListener(UICtrlMsg.SignChanged, Refresh);
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, Refresh);
        CtrlDispatcher.AddListener(CtrlMsg.LoginDaysChanged, Refresh);
    }

    private static void ShowReward(SignVO row, UILoader icon, UIText amount)
    {
        switch (SignModel.RewardType(row))
        {
            case SignReward.Diamonds:
                icon.Url = CommonIconMgr.GetCommonIconUrl("img_diamond");
                amount.SetText(SignModel.RewardValue(row));
                break;
            case SignReward.Cash:
                icon.Texture = ExchangeUtil.GetCountryIcon(1);
                amount.SetText(ExchangeUtil.GetLocalMoneyText(SignModel.RewardValue(row), roundOff: false));
                break;
        }
    }

    private void Refresh()
    {
        Panel.Claim.Visible = model.CanSign;
        var rows = SignVOModel.Instance.GetVOList();
        var isComplete = rows.All(row => model.GetState(row) == SignState.Signed);
        Panel.Tomorrow.Visible = !model.CanSign && !isComplete;
        Panel.Complete.Visible = isComplete;
        Panel.Days.ShowRows<SignDayItem>(rows.SkipLast(1));
        if (rows.LastOrDefault() is not { } last)
            return;
        Panel.LastDay.StatePage.SelectedIndex = (int)model.GetState(last);
        Panel.LastDay.Day.SetVar("value", last.day.ToString(CultureInfo.InvariantCulture));
        ShowReward(last, Panel.LastDay.Icon, Panel.LastDay.Amount);
    }

    private sealed class SignDayItem : BaseItem<com_rewardContent, SignVO>
    {
        public override void Refresh()
        {
            if (View == null)
                return;
            var (before, state) = ((SignState)View.StatePage.SelectedIndex, Model<SignModel>().GetState(Data));
            View.StatePage.SelectedIndex = (int)state;
            View.Day.SetVar("value", Data.day.ToString(CultureInfo.InvariantCulture));
            ShowReward(Data, View.Icon, View.Amount);
            if (before == SignState.Today && state == SignState.Signed)
                View.ClaimedMove.Play();
        }
    }
}

public sealed class SignUICtrl() : GuidedScreenCtrl<SignUI>(UICtrlMsg.SignOpen, UICtrlMsg.SignClose)
{
    protected override bool IsQueued => true;

    protected override bool IsGuidanceOn => Guidance.IsGuidanceShown;
}
