using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Shows the state of the connection and a button to reconnect.</summary>
public sealed class ReconnectUI : BaseUI<com_retry>
{
    private const double ReportDelay = 5;

    /// <summary>Length of the visible part of the aid, enough to identify an installation. The whole aid is secret, and players share screenshots.</summary>
    private const int ShownAid = 8;
    private NetStatus lastStatus;
    private double countdown;

    public void ShowCountdown(int seconds)
    {
        Panel.Countdown.Visible = true;
        countdown = seconds;
    }

    public void HideCountdown() => Panel.Countdown.Visible = false;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.System;
        info.NeedUpdate = info.HasMask = info.DisableSceneRaycast = true;
    }

    protected override void OnCreate() => Panel.Retry.OnClick(Retry);

    protected override void OnOpen()
    {
        HideCountdown();
        Panel.Info.SetText($"{Channel.Current.GetAid()?[..ShownAid]}\nver{Channel.Current.GetVer()}");
        ShowStatus();
    }

    protected override void OnRefresh()
    {
        if (lastStatus != WSNetMgr.Instance.NetStatus)
            ShowStatus();
        countdown = Math.Max(0, countdown - GameRun.Current.Clock.UnscaledDelta);
        if (Panel.Countdown.Visible)
            Panel.Countdown.SetText(LangueText.GetText("Please wait {0}s...").Replace("{0}", Math.Ceiling(countdown).ToString(CultureInfo.InvariantCulture)));
    }

    protected override void OnClose()
    {
        TimerUtil.GetSimpleTimer().RemoveTimer(ReportNetworkError);
        lastStatus = NetStatus.None;
    }

    private void ShowStatus()
    {
        lastStatus = WSNetMgr.Instance.NetStatus;
        Panel.Status.SetText("Status: " + lastStatus);
        Panel.StatePage.SelectedPage = lastStatus.ToString();
        TimerUtil.GetSimpleTimer().RemoveTimer(ReportNetworkError);
        TimerUtil.GetSimpleTimer().AddTimer(ReportDelay, ReportNetworkError);
    }

    private void ReportNetworkError() =>
        ChannelMgr.Instance.SendEventParam(EventNames.network_error, $"{lastStatus},{!UIMgr.IsExistUI(nameof(LoadingUI))}");

    private static void Retry() => ReconnectUICtrl.Retry();
}
