using System.Text.RegularExpressions;
using static Quillmoor.NM_makeupProcedure;

namespace Quillmoor;

/// <summary>A form for an exchange, in which the player enters the account twice. A made-up account is enough, because nothing is sent there.</summary>
public partial class ExchangeEmail_CommonUI : BaseUI
{
    private const double WaitingTime = 5;
    private ExchangeData_Common data = null!;
    private EntryForm form = null!;

    protected override void OnConfig(UIInfo info)
    {
        (info.PackageName, info.ComponentName) = (nameof(NM_makeupProcedure), nameof(com_rewardEmail));
        info.SetPopup();
    }

    protected override void OnCreate()
    {
        form = CreateForm();
        form.Confirm.OnClick(Confirm);
    }

    protected override void OnOpen()
    {
        data = Ctrl<ExchangeEmail_CommonUICtrl>().Param;
        ExchangeUtil.ShowCard(form.Icon, form.Brand, data.cardType);
        form.Value.SetText(data.GetValueText());
        if (!string.IsNullOrEmpty(data.defaultText))
            form.Account.Prompt = form.Repeated.Prompt = data.defaultText;
        // A stored account may be of another kind than this form accepts.
        if (data.email is { Length: > 0 } known && FindFormFault(known, known) == null)
            form.Account.Text = form.Repeated.Text = known;
    }

    protected override void AddListeners() => AppDispatcher.AddListener(AppMsg.HideWaiting, () => form.Confirm.Enabled = true);

    private protected virtual EntryForm CreateForm()
    {
        var panel = (com_rewardEmail)Root!;
        panel.Terms.OnClick(static () => Channel.Current.OpenWebPage(AppCommonVOStatic.ServiceAgreement));
        return new EntryForm(panel.Account, panel.AccountAgain, panel.Confirm, panel.Icon, panel.Brand, panel.Value);
    }

    /// <summary>Returns an error if the format of the entries is wrong, otherwise null.</summary>
    private protected virtual string? FindFormFault(string account, string repeated) =>
        data.isCheckEmail && !IsEmail(account) && !IsEmail(repeated) ? "EMAIL NOT RIGHT" : null;

    public static bool IsEmail(string text) => text.Length <= 254 && Email().IsMatch(text);

    [GeneratedRegex(@"^\w+([-+.]\w+)*@\w+([-.]\w+)*\.\w+([-.]\w+)*\z", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Email();

    private void Confirm()
    {
        var (account, repeated) = (form.Account.Text, form.Repeated.Text);
        if (AccountRules.FindFault(account, repeated, FindFormFault(account, repeated)) is { } fault)
            CommonUtil.Instance.ShowTips(LangueText.GetText(fault));
        else
            Submit(account);
    }

    /// <summary>Starts the exchange. The button stays off until it has ended.</summary>
    private void Submit(string account)
    {
        form.Confirm.Enabled = false;
        data.email = account;
        if (!data.isCheckEmail || AccountRules.GetExample().Length == 0)
            PlayerDataMgr.Instance.account_old ??= account;
        data.exchangeClickCallback?.Invoke();
        if (data.isReal)
        {
            Exchange_CommonCtrl.Instance.SendRedeem(data);
            return;
        }
        AppFacade.ShowWaitingTimeout(WaitingTime, null);
        TimerUtil.GetUnscaledSimpleTimer().AddTimer(RandomUtil.Range(0.75f, 2f), Redeem);
    }

    private void Redeem() => Exchange_CommonCtrl.Instance.LocalRedeem(data);

    /// <summary>The controls that all layouts of this popup have.</summary>
    private protected sealed record EntryForm(
        UITextInput Account, UITextInput Repeated, UIButton Confirm, UILoader Icon, UILoader Brand, UIText Value);
}

/// <summary>The form for a country whose accounts are numbers.</summary>
public sealed class ExchangeEmail_IndonesiaUI : ExchangeEmail_CommonUI
{
    protected override void OnConfig(UIInfo info)
    {
        base.OnConfig(info);
        info.ComponentName = nameof(com_rewardEmail_indonesia);
    }

    private protected override EntryForm CreateForm()
    {
        var panel = (com_rewardEmail_indonesia)Root!;
        return new EntryForm(panel.Account, panel.AccountAgain, panel.Confirm, panel.Icon, panel.Brand, panel.Value);
    }

    private protected override string? FindFormFault(string account, string repeated) =>
        account.Length != repeated.Length ? "NOT RIGHT" : null;
}

public sealed class ExchangeEmail_CommonUICtrl()
    : GuidedScreenCtrl<ExchangeEmail_CommonUI, ExchangeData_Common>(UICtrlMsg.ExchangeEmail_CommonOpen, UICtrlMsg.ExchangeEmail_CommonClose)
{
    protected override ExchangeEmail_CommonUI CreateView() =>
        ExchangeUtil.GetCountry() == Country_Common.Indonesia ? new ExchangeEmail_IndonesiaUI() : new ExchangeEmail_CommonUI();
}
