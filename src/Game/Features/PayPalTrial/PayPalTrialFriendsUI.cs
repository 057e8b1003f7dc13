using static Quillmoor.CS610_paypalTrial;

namespace Quillmoor;

/// <summary>The invited friends who count for the cash trial.</summary>
public sealed class PayPalTrialFriendsUI : BaseUI<com_paypalTrialFriends>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnOpen() => Panel.Friends.ShowRows<PayPalTrialFriendItem>(Model<PayPalTrialModel>().Friends);

    private sealed class PayPalTrialFriendItem : BaseItem<com_friendItem, FriendInfo>
    {
        protected override void OnCreate() => View!.WakeUp.OnClick(WakeUp);

        public override void Refresh()
        {
            View!.Nick.SetText(Data.nick);
            View.StatePage.SelectedIndex = 0;
            CommonUtil.Instance.GetPlayerHead(View.Avatar, Data.icon, Data.nick);
        }

        private void WakeUp()
        {
            CommonUtil.Instance.ShowTips(LangueText.GetText("Wake Up Success"));
            View!.StatePage.SelectedIndex = 1;
        }
    }
}

public sealed class PayPalTrialFriendsUICtrl() : ScreenCtrl<PayPalTrialFriendsUI>(UICtrlMsg.PayPalTrialFriendsOpen, UICtrlMsg.PayPalTrialFriendsClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenPayPalTrial;
}
