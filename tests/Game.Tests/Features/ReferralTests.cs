using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ReferralTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_friends_code_pays_once_or_shows_why_it_is_refused(bool losesConnection)
    {
        using var game = Start(true, isGiftsOn: true);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.InviteOpen);
        game.Advance(1);
        var invite = game.Screen<InviteUI>()!.Panel;
        game.Click(invite.Code.Copy);
        Assert.Equal(("0", InviteService.Instance.GetInviteCode()), (invite.Count.Text, game.Host.Clipboard));
        game.Click(invite.BeInvited);
        game.Advance(1);
        var panel = game.Screen<ReferralCodeUI>()!.Panel;
        foreach (var (code, reason) in new[] { ("", "Please enter a valid code"), ("NOBODY7", "This invitation code doesn't exist") })
        {
            panel.Code.Text = code;
            game.Click(panel.Confirm);
            game.Advance(1);
            Assert.Equal(("yes", reason, null), (panel.ErrorPage.SelectedPage, panel.Wrong.Text, game.Screen<TipsUI>()));
        }
        Assert.DoesNotContain(game.Errors, static line => line.Contains(nameof(C2S_invited), StringComparison.Ordinal));

        panel.Code.Text = "ROBANN1";
        game.Click(panel.Confirm);
        if (losesConnection)
        {
            game.Advance(0.02);
            game.LoseServer();
        }
        game.Advance(4);
        Assert.Equal((1300, null, false), (PlayerDataMgr.Instance.Credit, game.Screen<ReferralCodeUI>(), invite.BeInvited.Enabled));
        Assert.Equal("1300", invite.Credits.Amount.Text);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    [InlineData(false, false, false)]
    public void The_start_asks_for_a_friends_code_if_cash_is_off(bool isOn, bool isGiftsOn, bool isAsked)
    {
        using var game = Start(isOn, isGiftsOn, () => isAsked = !isAsked);
        Assert.False(isAsked);
    }

    private static HeadlessGame Start(bool isOn, bool isGiftsOn, Action? asked = null)
    {
        var settings = ServerSettings.Load();
        (settings.GiftsSwitch, settings.StartCredit) = (isGiftsOn, 1000);
        var game = new HeadlessGame(values: new Dictionary<string, string> { ["isOpenInvite"] = isOn.ToString() }, settings: settings).StartToLobby();
        new BotPlayer(game) { TakesOffers = false }.PlayUntil(() =>
        {
            if (game.Screen<ReferralCodeUI>() != null)
            {
                asked?.Invoke();
                asked = null;
            }
            return BotPlayer.CanTap;
        });
        return game;
    }
}
