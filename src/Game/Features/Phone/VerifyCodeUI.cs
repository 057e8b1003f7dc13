using static Quillmoor.CS612_amazon_sns;

namespace Quillmoor;

/// <summary>Form for the code that was sent to a phone number.</summary>
public sealed class VerifyCodeUI : BaseUI<com_verify_code_2>
{
    private string Number => Ctrl<VerifyCodeUICtrl>().Param;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Highest;
        info.DisableSceneRaycast = true;
        info.Sound = UIInfo.PopupSound;
    }

    protected override void OnCreate()
    {
        Panel.Confirm.OnClick(Submit);
        PhoneLinks.Connect(Panel.Terms, Panel.Privacy);
    }

    protected override void OnOpenBefore() => ShowNumber();

    protected override void OnLanguageChanged() => ShowNumber();

    /// <summary>Sends the code. An empty field shows a toast instead, and the form stays open.</summary>
    private void Submit()
    {
        if (Panel.Code.Text.Trim() is { Length: > 0 } code)
            Ctrl<VerifyCodeUICtrl>().SubmitCode(Number, code);
        else
            CommonUtil.Instance.ShowTips(LangueText.GetText("Please input correct code"));
    }

    private void ShowNumber() => Panel.Prompt.SetText(
        LangueText.GetText("Enter the code that was sent to {0}").Replace("{0}", $"[color=#33ffff]\n{Number}[/color]", StringComparison.Ordinal));
}

/// <summary>Opens the form and sends the code to the server. The right code links the phone number to the player.</summary>
public sealed class VerifyCodeUICtrl() : ScreenCtrl<VerifyCodeUI, string>(UICtrlMsg.VerifyCodeOpen, UICtrlMsg.VerifyCodeClose)
{
    protected override bool CanOpen => !string.IsNullOrEmpty(Param);

    public void SubmitCode(string number, string code) => AwaitedRequest.Send<S2C_verify_code>(
        new C2S_verify_code { data = new() { phone_number = number, code = code } },
        static answer => answer.data?.status,
        verified =>
        {
            if (verified != null)
            {
                LogUtil.Log("[OnS2CVerifyCode]响应验证手机号 mobile:***");
                ChannelDispatcher.Instance.Dispatch(ChannelRawMsg.AccountKitMobile, number);
            }
            CloseUI();
        });
}
