/*
 * Connects the cash trial to the server. The trial is requested when the main scene starts and
 * after each new login; the answers are stored in the model first and then announced with
 * PayPalTrialChanged, on which the open screen redraws itself. The static methods handle the
 * clicks of that screen, and OpenUI asks for details of the invited friends on the way in.
 */
namespace Quillmoor;

/// <summary>Opens the cash trial and updates its progress from the server.</summary>
public sealed class PayPalTrialUICtrl() : ScreenCtrl<PayPalTrialUI>(UICtrlMsg.PayPalTrialOpen, UICtrlMsg.PayPalTrialClose)
{
    private static PayPalTrialModel Trial => Model<PayPalTrialModel>();

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenPayPalTrial;

    public override void OpenUI()
    {
        if (!CommonUtil.Instance.CanOpenGifts())
            return;
        ChannelMgr.Instance.SendEvent(EventNames.paypaltrial_entry_click);
        // The screen does not wait for this answer: OnFriends stores it later and triggers a
        // redraw. With no invite data or an empty list nothing is requested.
        if (Model<InfoModel>().GetInvite()?.friends is { Count: > 0 } uids)
            WSNetMgr.Instance.Send(new C2S_friends_info { data = new() { uids = uids } });
        base.OpenUI();
    }

    /// <summary>Shows a video, for which the server shortens the time.</summary>
    public static void WatchVideo()
    {
        ChannelMgr.Instance.SendEvent(EventNames.paypaltrial_ad_click);
        RewardUtil.WatchVideoSucceed(static () =>
        {
            ChannelMgr.Instance.SendEvent(EventNames.paypaltrial_ad_success);
            // Runs only after a video has succeeded. The cooldown is started before the dispatch
            // below, so that the redraw already works from the changed model.
            Trial.StartCooldown();
            Payments.Instance.Pay(new C2S_paypaltrial_reduce_time());
            UICtrlDispatcher.Dispatch(UICtrlMsg.PayPalTrialChanged);
        });
    }

    public static void Redeem()
    {
        ChannelMgr.Instance.SendEvent(EventNames.paypaltrial_redeem);
        UICtrlDispatcher.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.paypal);
    }

    public static void ShowFriends()
    {
        if (Trial.Friends.Count > 0)
            UICtrlDispatcher.Dispatch(UICtrlMsg.PayPalTrialFriendsOpen);
        else
            CommonUtil.Instance.ShowTips(LangueText.GetText("You haven't invited friends yet."));
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, RequestTrial);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, RequestTrial);
    }

    protected override void AddServerListeners()
    {
        WSNetDispatcher.Instance.AddListener<S2C_info>(OnInfo);
        WSNetDispatcher.Instance.AddListener<S2C_friends_info>(OnFriends);
    }

    private static void RequestTrial() => WSNetMgr.Instance.Send(new C2S_info { data = new() { fields = ["paypal_trial"] } });

    private void OnInfo(S2C_info answer)
    {
        // An answer with an error, or one that carries no paypal_trial field, leaves the stored
        // trial untouched and redraws nothing.
        if (!string.IsNullOrEmpty(answer.err) || answer.data?.paypal_trial is not { } info)
            return;
        LogUtil.Log($"[{Name}] OnPayPalTrialInfoUpdate() info:{JsonUtil.ToJson(info)}");
        Trial.Store(info);
        // Both messages follow Store, because their listeners should read the new values. The
        // first redraws this screen, the second reports the change through the other dispatcher.
        UICtrlDispatcher.Dispatch(UICtrlMsg.PayPalTrialChanged);
        CtrlDispatcher.Dispatch(CtrlMsg.RedeemPayPalChanged);
    }

    private void OnFriends(S2C_friends_info answer)
    {
        if (!string.IsNullOrEmpty(answer.err))
            return;
        LogUtil.LogNotice($"[{Name}] OnFriendInfoRespond() friends:{JsonUtil.ToJson(answer.data?.result)}");
        // A missing result becomes an empty list, so ShowFriends can read Count without a null
        // check.
        Trial.Friends = answer.data?.result ?? [];
        UICtrlDispatcher.Dispatch(UICtrlMsg.PayPalTrialChanged);
    }
}
