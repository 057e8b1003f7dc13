/*
 * Shows a popup list of past redemptions of the kind held in the controller's Param. OpenUI
 * requests fresh records first and then opens the screen, which draws whatever is already held.
 * Gift and cash records sit in the shared info object, and InfoUpdated redraws them. Friend slot
 * records arrive as S2C_redeem_history, stay in the controller, and are pushed to the view if it
 * exists.
 */
using static Quillmoor.C503_redeem;

namespace Quillmoor;

/// <summary>The player's past redemptions of one kind.</summary>
public sealed class GiftWalletUI : BaseUI<com_giftWallet>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnOpen() => Refresh();

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, Refresh);

    public void Refresh()
    {
        var records = Ctrl<GiftWalletUICtrl>().GetRecords();
        Panel.RowsPage.SelectedIndex = records.Count > 0 ? 0 : 1;
        Panel.Records.ShowRows<WalletRecordItem>(records);
    }

    private sealed class WalletRecordItem : BaseItem<com_giftWalletIten, WalletRecord>
    {
        /// <summary>The page of each status.</summary>
        private static readonly Dictionary<int, int> Pages = new() { [0] = 0, [1] = 1, [-2] = 2, [-1] = 3, [2] = 4 };

        public override void Refresh()
        {
            View!.Date.SetText(TimeMgr.FormatCompactDate(TimeMgr.TimestampToDateTime(Data.Time)));
            View.Description.SetText(Data.Title);
            // Status -2 selects page 2 and status 2 selects page 4. A status without an entry
            // leaves the page as it is.
            if (Pages.TryGetValue(Data.Status, out var page))
                View.StatusPage.SelectedIndex = page;
        }
    }
}

/// <summary>Opens the wallet and requests new records. Stores the records of the friend slots, which the server sends in a separate answer.</summary>
public sealed class GiftWalletUICtrl() : ScreenCtrl<GiftWalletUI, GiftWalletKind>(UICtrlMsg.GiftWalletOpen, UICtrlMsg.GiftWalletClose)
{
    /// <summary>
    /// Null until an answer with data arrives. WalletRecord.Of turns null into an empty list.
    /// </summary>
    private List<SpecCoinRecordData>? coinRecords;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRedeem;

    public override void OpenUI()
    {
        if (View != null)
            return;
        // The other two kinds go through RedeemCtrl.RequestHistory, which asks for the named block
        // of the info.
        if (Param == GiftWalletKind.specCoin)
            WSNetMgr.Instance.Send(new C2S_redeem_history());
        else
            CtrlDispatcher.Dispatch(CtrlMsg.RedeemRefreshHistory, Param == GiftWalletKind.diamondCard ? C2S_info.gifts : C2S_info.redeem_cashes);
        base.OpenUI();
    }

    public List<WalletRecord> GetRecords() => Param switch
    {
        GiftWalletKind.diamondCard => WalletRecord.Of(CommonUtil.Instance.GetInfo().gifts),
        GiftWalletKind.palPayCard => WalletRecord.Of(CommonUtil.Instance.GetInfo().redeem_cashes),
        _ => WalletRecord.Of(coinRecords),
    };

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddListener<S2C_redeem_history>(OnHistory);

    private void OnHistory(S2C_redeem_history answer)
    {
        // An answer with an error keeps the records of the last good one.
        if (!string.IsNullOrEmpty(answer.err))
            return;
        coinRecords = answer.data?.records;
        // The answer can come while no wallet is open, since RedeemCtrl sends the same request.
        // The records then wait for the next opening.
        View?.Refresh();
    }
}
