namespace Quillmoor;

/// <summary>Handles reports of the platform: a linked account or phone number, a watched video, a finished share.</summary>
public sealed class ChannelMsg_CommonCtrl : BaseCtrl
{
    private static S2C_info_data Info => Model<InfoModel>().info;

    protected override void AddListeners()
    {
        ChannelDispatcher.Instance.AddListener(ChannelMsg.LoginBindToken, OnLoginBound);
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.AccountKitMobile, OnMobileBound);
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.VideoAdRewarded, OnVideoRewarded);
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.ShareSuccess, OnShareSuccess);
    }

    private static void OnVideoRewarded() => TaskProgressMgr.Instance.AddProgress(TaskKeys.Videos, 1);

    private static void OnShareSuccess() => TaskProgressMgr.Instance.AddProgress(TaskKeys.Shares, 1);

    /// <summary>Copies the data of a linked account. Keeps the phone number, because it is linked separately.</summary>
    private static void OnLoginBound(FirebaseUserInfo login)
    {
        LogUtil.Log("登陆绑定的Token   " + login);
        if (!login.isSuccess)
            return;
        var mobile = Info.personal?.mobile ?? "";
        Info.personal = JsonConvertUtil.ConvertByJson<Personal>(login);
        Info.personal.mobile = mobile;
        SendPersonal();
        CtrlDispatcher.Dispatch(CtrlMsg.AccountBound);
    }

    private static void OnMobileBound(string mobile)
    {
        if (mobile.Length == 0)
            return;
        (Info.personal ??= new Personal()).mobile = mobile;
        SendPersonal();
        CtrlDispatcher.Dispatch(CtrlMsg.MobileBound);
    }

    private static void SendPersonal() =>
        WSNetMgr.Instance.Send(new C2S_set_personal { data = JsonConvertUtil.ConvertByJson<C2S_set_personal_data>(Info.personal!) });
}
