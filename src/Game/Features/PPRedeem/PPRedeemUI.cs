using static Quillmoor.CS613_pp_redeem;

namespace Quillmoor;

/// <summary>The player's cash and a wall of friends. With enough friends the player can redeem a dollar.</summary>
public sealed class PPRedeemUI : BaseUI<com_pp_redeem>
{
    private const int Slots = 20;

    private static CommonUtil Account => CommonUtil.Instance;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(animated: false);
        info.OpenAnim = true;
    }

    protected override void OnCreate()
    {
        Panel.Friends.Close.OnClick(RequestClose);
        Panel.Friends.Redeem.OnClick(PPRedeemUICtrl.Redeem);
        Panel.Friends.Records.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.GiftWalletOpen, GiftWalletKind.specCoin));
    }

    protected override void OnOpen() => Refresh();

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, Refresh);
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, Refresh);
    }

    /// <summary>Returns the friends, then the invited players who are not friends yet, then free slots.</summary>
    public static List<FriendItem> GetSlots(SPEC_COIN_records_PP records) =>
    [
        .. Mark(records.friends, SpecCoinRedeenItemType.friend)
            .Concat(Mark(records.pre_friends, SpecCoinRedeenItemType.preFriend))
            .Concat(Enumerable.Range(0, Slots).Select(static _ => new FriendItem()))
            .Take(Slots),
    ];

    private static IEnumerable<FriendItem> Mark(List<FriendItem>? friends, SpecCoinRedeenItemType type) =>
        (friends ?? []).Select(friend => new FriendItem { uid = friend.uid, nick = friend.nick, icon = friend.icon, type = type });

    private void Refresh()
    {
        var (board, records, rules) = (Panel.Friends, Account.GetInfo().SPEC_COIN_records?.PP, Account.GetConf()?.spec_coins?.PP);
        var most = "$" + (rules?.switch_max ?? 0).ToString(CultureInfo.InvariantCulture);
        var cash = (float)Account.GetPPCoin();
        board.StatePage.SelectedIndex = records is { switch_open: true } ? 1 : 0;
        board.Redeem.Visible &= FeatureSwitch.isOpenRedeem;
        board.Records.Visible = FeatureSwitch.isOpenRedeem;
        board.Offer.SetText(most);
        board.Highest.SetText(most);
        board.Balance.SetText("$" + Math.Round((double)cash, 2).ToString(CultureInfo.InvariantCulture));
        board.Cash.SetText(LangueText.GetText("You Cash : ${0}").Replace("{0}", cash.ToString(CultureInfo.InvariantCulture)));
        if (records == null)
            return;
        var needed = rules?.switch_pre?.friends ?? 0;
        board.Redeem.Enabled = records.friend_cnt - needed * records.switch_cnt >= needed;
        board.Wall.ShowRows<FriendSlotItem>(GetSlots(records));
    }

    /// <summary>A friend, an invited player, or a free slot.</summary>
    private sealed class FriendSlotItem : BaseItem<com_player, FriendItem>
    {
        private const int FewFriends = 2;
        private const int NeededFriends = 5;
        private const double ReadingTime = 2;

        protected override void OnCreate() => View!.Invite.OnClick(Invite);

        public override void Refresh()
        {
            View!.StatePage.SelectedIndex = Data.type == SpecCoinRedeenItemType.friend ? 1 : 0;
            View.Invite.KindPage.SelectedIndex = Data.type == SpecCoinRedeenItemType.preFriend ? 1 : 0;
            View.Nick.SetText(Data.type == SpecCoinRedeenItemType.robot ? "??????" : Data.nick);
            if (string.IsNullOrEmpty(Data.icon))
                View.Avatar.Url = Account.GetRobotHead(Data.nick) ?? GameRun.Current.UI.Packages.AddressOf(nameof(CS613_pp_redeem), "icon_friendnumber") ?? "";
            else
                Account.GetPlayerHead(View.Avatar, Data.icon);
        }

        private static void OpenInvite() => UICtrlDispatcher.Dispatch(UICtrlMsg.InviteOpen);

        private void Invite()
        {
            if (Data.type != SpecCoinRedeenItemType.preFriend || Account.GetInfo().SPEC_COIN_records?.PP?.friends is not { Count: <= FewFriends } friends)
            {
                OpenInvite();
                return;
            }
            Account.ShowTips(LangueText.GetText("Need {0} Friend to redeem $1").Replace("{0}", (NeededFriends - friends.Count).ToString(CultureInfo.InvariantCulture)));
            View!.After(ReadingTime, OpenInvite);
        }
    }
}

/// <summary>Opens the wall of friends and requests its data.</summary>
public sealed class PPRedeemUICtrl() : ScreenCtrl<PPRedeemUI>(UICtrlMsg.PPRedeemOpen, UICtrlMsg.PPRedeemClose)
{
    private const int DailyLimit = 5;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenPPRedeem;

    public override void OpenUI()
    {
        if (!CommonUtil.Instance.CanOpenGifts())
            return;
        RequestInfo();
        base.OpenUI();
    }

    public static void Redeem()
    {
        if (PlayerDataMgr.Instance.specCoinRedeemTimes >= DailyLimit)
            CommonUtil.Instance.ShowTips(LangueText.GetText("Only redeem 5 times a day"));
        else
            UICtrlDispatcher.Dispatch(UICtrlMsg.RedeemLoginOpen, new SpecCoinOffer());
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.LoginDaysChanged, static () => PlayerDataMgr.Instance.specCoinRedeemTimes = 0);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, RequestInfo);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, RequestInfo);
    }

    protected override void AddServerListeners()
    {
        WSNetDispatcher.Instance.AddListener<S2C_redeem_spec_coin>(static _ => RequestInfo());
        WSNetDispatcher.Instance.AddListener<S2C_update_spec_coin>(OnCash);
    }

    /// <summary>Requests the data of the wall when the first dollar has opened it.</summary>
    private static void OnCash(S2C_update_spec_coin answer)
    {
        if (answer.data is { switch_open: true } && Model<InfoModel>().info.SPEC_COIN_records?.PP is not { switch_open: true })
            RequestInfo();
    }

    private static void RequestInfo() =>
        WSNetMgr.Instance.Send(new C2S_info { data = new() { fields = [C2S_info.SPEC_COINs, C2S_info.SPEC_COIN_records] } });
}
