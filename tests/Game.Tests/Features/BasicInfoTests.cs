using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

public sealed class BasicInfoTests
{
    [Theory]
    [InlineData(false, true, true, false, null)]
    [InlineData(true, true, true, true, nameof(RedeemUI))]
    [InlineData(true, true, false, false, null)]
    [InlineData(true, false, false, true, nameof(NewMakeup_InviteUI))]
    public void The_second_balance_bar_opens_the_screen_on_which_credits_count(bool isOn, bool isGiftsOn, bool isRedeemOn, bool canClick, string? leadsTo)
    {
        var settings = ServerSettings.Load();
        (settings.GiftsSwitch, settings.StartCredit) = (isGiftsOn, 1000);
        var switches = new Dictionary<string, string> { ["isOpenBasicInfo"] = isOn.ToString(), ["isOpenRedeem"] = isRedeemOn.ToString() };
        using var game = new HeadlessGame(values: switches, settings: settings).StartToBoard();
        Assert.Equal((isOn, isOn ? "yes" : "no"), (game.Screen<BasicInfoUI>() != null, game.Screen<TopBarUI>()!.Panel.HeaderPage.SelectedPage));
        if (game.Screen<BasicInfoUI>()?.Panel.Bar is not { } bar)
            return;
        Assert.Equal(("1000", canClick, isRedeemOn), (bar.Credit.Text, bar.Diamonds.Visible, bar.RedeemTitle.Visible));
        game.Click(bar.Diamonds);
        game.Advance(1);
        Assert.Equal(leadsTo, UIMgr.Instance.OpenUIs.LastOrDefault(static ui => ui.UIInfo.HasMask)?.UIName);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.BasicInfoClose);
        Assert.Equal("no", game.Screen<TopBarUI>()!.Panel.HeaderPage.SelectedPage);
    }
}
