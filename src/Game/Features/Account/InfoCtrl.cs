namespace Quillmoor;

/// <summary>Updates the player's account data from the login and from later messages of the server.</summary>
public sealed class InfoCtrl : BaseCtrl
{
    private static S2C_info_data Info => Model<InfoModel>().info;

    /// <summary>Copies the account data of a login answer. Sections that are missing in the answer stay as they are.</summary>
    public static void MergeLoginInfo(S2C_reg_login answer)
    {
        var data = answer.data!;
        MergeBasic(data.basic);
        if (data.personal != null)
            Info.personal = data.personal;
        if (data.extra_fields is { } extra)
            MergeBlocks(extra);
        CtrlDispatcher.Dispatch(CtrlMsg.InfoUpdated);
    }

    public static void SendPushToken() =>
        WSNetMgr.Instance.Send(new C2S_set_personal { data = new() { firebase_token = Channel.Current.GetFirebaseToken() } });

    protected override void AddServerListeners()
    {
        WSNetDispatcher.Instance.AddPriorityListener<S2C_info>(OnInfo);
        WSNetDispatcher.Instance.AddPriorityListener<S2C_invited>(OnInvited);
    }

    private static void OnInfo(S2C_info response)
    {
        if (!string.IsNullOrEmpty(response.err) || response.data is not { } data)
            return;
        if (data.invite is { } invite)
        {
            Info.invite = invite;
            CtrlDispatcher.Dispatch(CtrlMsg.InvitedCountChanged, invite.count);
        }
        MergeBasic(data.basic);
        MergeBlocks(data);
        CtrlDispatcher.Dispatch(CtrlMsg.InfoUpdated);
    }

    private static void OnInvited(S2C_invited response)
    {
        if (!string.IsNullOrEmpty(response.err) || response.data is not { } data || Info.personal is not { } personal)
            return;
        personal.invited = data.invited;
        CtrlDispatcher.Dispatch(CtrlMsg.InfoUpdated);
    }

    private static void MergeBlocks(S2C_info_data data)
    {
        var info = Info;
        data.invite?.friends.Whole();
        data.invite?.history.Whole();
        data.SPEC_COIN_records?.PP?.friends.Whole();
        data.SPEC_COIN_records?.PP?.pre_friends.Whole();
        info.invite = data.invite ?? info.invite;
        info.invite_wakeup = data.invite_wakeup ?? info.invite_wakeup;
        info.gifts = data.gifts.Whole() ?? info.gifts;
        info.redeem_cashes = data.redeem_cashes.Whole() ?? info.redeem_cashes;
        info.personal = data.personal ?? info.personal;
        info.SPEC_COINs = data.SPEC_COINs ?? info.SPEC_COINs;
        info.SPEC_COIN_records = data.SPEC_COIN_records ?? info.SPEC_COIN_records;
        info.redeem_spec_coin_history = data.redeem_spec_coin_history.Whole() ?? info.redeem_spec_coin_history;
        if (data.rank_commision.Whole() is not { } commissions)
            return;
        info.rank_commision = commissions;
        CtrlDispatcher.Dispatch(CtrlMsg.CommissionListChanged, commissions);
    }

    private static void MergeBasic(Basic? from)
    {
        if (from == null)
            return;
        var basic = Info.basic ??= new Basic();
        basic.daily_check_in = from.daily_check_in ?? basic.daily_check_in;
        from.REDEEM_INVITEs?.INVITE.Whole();
        basic.REDEEM_INVITEs = from.REDEEM_INVITEs ?? basic.REDEEM_INVITEs;
        basic.IAP_items = from.IAP_items.Whole() ?? basic.IAP_items;
        basic.IDP = from.IDP ?? basic.IDP;
        var wasOn = basic.gifts_switch == true;
        basic.gifts_switch = from.gifts_switch ?? basic.gifts_switch;
        if (basic.gifts_switch == true != wasOn)
            CtrlDispatcher.Dispatch(CtrlMsg.GiftsSwitchChanged);
        PlayerDataMgr.Instance.StoreBalances(from);
    }
}
