namespace Quillmoor;

/// <summary>Reads the player's invitation code and invited friends from the data of the server.</summary>
public sealed class InviteService : Singleton<InviteService>
{
    private static CommonUtil Account => CommonUtil.Instance;

    private static InviteWakeup_summary? Summary => Account.GetInfo().invite_wakeup?.summary;

    private static Conf? Conf => Account.GetConf();

    /// <summary>Returns true if the player has entered a friend's code.</summary>
    public bool IsInvited() => Account.GetPersonal()?.invited == 1;

    public int GetInviteCount() => Summary?.count ?? 0;

    public int GetInactiveCount() => GetInviteCount() - (Summary?.active ?? 0);

    public int GetWakeupTotal() => Summary?.total ?? 0;

    /// <summary>Returns the coins that can be collected.</summary>
    public int GetPendingReward() => Summary?.pending ?? 0;

    public double GetInvitedCredit() => Conf?.invite?.invited_credit ?? 0;

    public string GetInviteCode() => Account.GetLoginData()?.invite_code ?? "";

    public string GetInviteLink() => Conf == null ? "" : LangueText.Translate(Conf.share_links?.more ?? "") + GetInviteCode();

    public double GetRewardPerInvite() => Account.IsGiftsOn() ? Account.GetUsdRate() * (Conf?.invite?.USD ?? 0) : AppCommonVOStatic.InviteReward;

    public string GetRewardPerInviteText() => Format(GetRewardPerInvite());

    public string GetTotalRewardText() =>
        Format(GetRewardPerInvite() * (Account.IsGiftsOn() ? Account.GetInfo().invite?.count ?? 0 : GetInviteCount()));

    public void Share()
    {
        ChannelMgr.Instance.ShareInvite(GetInviteCode(), Account.GetLoginData()?.b != true);
        ChannelMgr.Instance.SendEvent(EventNames.invite_ui_distribution_btn_get_click);
    }

    /// <summary>Copies the code or the link, so that the player can pass it on. Counts as sharing.</summary>
    public void Copy(string text, string hint)
    {
        Channel.Current.Copy(text, LangueText.GetText(hint));
        TaskProgressMgr.Instance.AddProgress(TaskKeys.Shares, 1);
    }

    private static string Format(double reward) => Account.IsGiftsOn()
        ? Account.GetCurrency() + reward.ToString("F2", CultureInfo.InvariantCulture)
        : reward.ToString(CultureInfo.InvariantCulture);
}
