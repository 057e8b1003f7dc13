/*
 * Takes a phone number, formats it while it is typed and passes it to the controller, which
 * requests a code. Country and text influence each other: a country chosen in the dialog restarts
 * the text through Begin, while typed digits select the country through Format. Both paths end in
 * Write, which records the length that the next Format compares with. A successful request opens
 * the form for the code.
 */
using static Quillmoor.CS612_amazon_sns;

namespace Quillmoor;

/// <summary>Form for a made-up phone number, which then gets a code.</summary>
public sealed class GetVerifyCodeUI : BaseUI<com_get_verify_code>
{
    private const string FirstCountry = "CN";
    private CountryPhoneVO? country;
    /// <summary>
    /// Length of the text after the last Write, with inserted separators included. Format uses it
    /// to tell typing from deleting.
    /// </summary>
    private int lastLength;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Highest;
        info.DisableSceneRaycast = true;
        info.Sound = UIInfo.PopupSound;
    }

    protected override void OnCreate()
    {
        Panel.Country.OnClick(() => UICtrlDispatcher.Dispatch(UICtrlMsg.CountryListDialogOpen, country));
        Panel.Confirm.OnClick(Send);
        Panel.Phone.TextChanged += Format;
        PhoneLinks.Connect(Panel.Terms, Panel.Privacy);
    }

    /// <summary>
    /// Each opening discards the earlier input. The country table must contain FirstCountry, since
    /// the result is used without a null check.
    /// </summary>
    protected override void OnOpenBefore() => Begin(CountryPhoneVOModel.Instance.GetVO(FirstCountry)!);

    protected override void AddListeners() => UICtrlDispatcher.AddListener(UICtrlMsg.CountryChosen, Begin);

    /// <summary>Selects a country and starts the number with its dialling code.</summary>
    private void Begin(CountryPhoneVO chosen)
    {
        Show(chosen);
        Write("+" + chosen.phoneCode);
    }

    private void Show(CountryPhoneVO found)
    {
        country = found;
        Panel.Flag.Url = CommonIconMgr.GetNationIconUrl(found.key!);
    }

    private void Format()
    {
        var number = Panel.Phone.Text;
        if (PhoneFormat.FindCountry(number) is { } found)
        {
            Show(found);
            // Separators are added only while the text grows. With code 86, "+861" becomes "+86
            // 1". Deleting the 1 leaves "+86 ", which is again four characters long, so without
            // this check a second space would be inserted at place 3.
            if (number.Length > lastLength)
                number = PhoneFormat.Part(number, found.phoneCode);
        }
        Write(number);
    }

    private void Write(string number)
    {
        Panel.Phone.SetText(number);
        Panel.Phone.Focus();
        lastLength = number.Length;
    }

    private void Send()
    {
        var number = PhoneFormat.Read(Panel.Phone.Text);
        // A number that Read rejects is null and supplies the third argument. The call below
        // relies on FindFault reporting a fault in that case.
        if (AccountRules.FindFault(Panel.Phone.Text, Panel.Phone.Text, number == null ? "Enter a made-up number with 5 to 15 digits" : null) is { } fault)
            CommonUtil.Instance.ShowTips(LangueText.GetText(fault));
        else
            Ctrl<GetVerifyCodeUICtrl>().SendPhoneNumber(number!);
    }
}

/// <summary>Opens the form and requests a code from the server.</summary>
public sealed class GetVerifyCodeUICtrl() : ScreenCtrl<GetVerifyCodeUI>(UICtrlMsg.GetVerifyCodeOpen, UICtrlMsg.GetVerifyCodeClose)
{
    public void SendPhoneNumber(string number) => AwaitedRequest.Send<S2C_get_verify_code>(
        new C2S_get_verify_code { data = new() { phone_number = number } },
        static answer => answer.data?.status,
        sent =>
        {
            // A null result skips the form for the code, but this form closes either way.
            if (sent != null)
                UICtrlDispatcher.Dispatch(UICtrlMsg.VerifyCodeOpen, number);
            CloseUI();
        });
}
