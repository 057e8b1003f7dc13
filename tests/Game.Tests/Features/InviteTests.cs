/*
 * Plays the invitation screen through two headless games that share one home folder and lie one
 * day apart. On the first day the player shares a code and enters a friend's code. On the second
 * day the reward is claimed through the email form. A second claim then fails because the server
 * knows of fewer friends than the game shows. Open reaches the panel through the main screen, and
 * First reads the reward in its top row.
 */
using Quillmoor.Headless;
using Xunit;
using static Quillmoor.NM_invite;

namespace Quillmoor.Tests;

public sealed class InviteTests
{
    private static readonly DateTimeOffset FirstDay = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    [Theory]
    [InlineData("copy")]
    [InlineData("share")]
    public void A_friends_code_counts_once_and_friends_who_join_after_a_share_earn_a_card(string share)
    {
        string home;
        using (var game = new HeadlessGame(start: FirstDay).StartToBoard())
        {
            home = game.Home;
            var panel = Open(game);
            Assert.Equal(("0", "0/3", false), (panel.Count.Text, First(panel).Count.Text, TaskProgressMgr.HasFinishedTask()));
            game.Click(share == "copy" ? panel.CopyCode : panel.Share);
            Assert.Contains(InviteService.Instance.GetInviteCode(), game.Host.Clipboard);
            // Within these five seconds two friends join, which brings the count from 0 to 2 of
            // the 3 needed.
            game.Advance(5);
            Assert.Equal(("2", "2/3"), (panel.Count.Text, First(panel).Count.Text));
            // The two rejected codes must leave the entry open for another try. After each answer
            // the loading screen has to be gone, whether the code was accepted or not.
            foreach (var (code, isInvited) in new[] { ("PARTY7", false), ("NOBODY7", false), ("PARTY77", true) })
            {
                panel.Entry.Code.Text = code;
                game.Click(panel.Entry.Confirm);
                game.Advance(3);
                Assert.Equal((isInvited, null), (panel.Entry.StatePage.SelectedPage == "invited", game.Screen<GameLoadingUI>()));
            }
            Assert.Equal("+300", panel.Entry.Bonus.Text);
            // The exact sum shows that the bonus was paid once.
            Assert.Equal(game.Server.Settings.StartCredit + InviteService.Instance.GetInvitedCredit(), PlayerDataMgr.Instance.Credit);
            Assert.False(First(panel).Claim.Enabled);
        }

        using var nextDay = new HeadlessGame(home, language: "pt_BR", start: FirstDay.AddDays(1)).StartToBoard();
        // The form opened below must start empty although an older account is stored.
        PlayerDataMgr.Instance.account_old = "00000000000";
        var dot = nextDay.Screen<MoneyUI>()!.Panel.Invite.Dot;
        Assert.True(dot.Visible);
        var rewards = Open(nextDay);
        nextDay.Click(First(rewards).Claim);
        nextDay.Advance(0.5);
        var form = (NM_makeupProcedure.com_rewardEmail)nextDay.Screen<ExchangeEmail_CommonUI>()!.Root!;
        Assert.Equal("", form.Account.Text);
        form.Account.Text = form.AccountAgain.Text = "me@play.example";
        nextDay.Click(form.Confirm);
        nextDay.Advance(2);
        Assert.Equal("BRL 30.00", nextDay.Screen<ExchangeSuccess_CommonUI>()!.Panel.Value.Text);
        Assert.Equal("BRL 30.00", ExchangeUtil.GetLocalMoneyText(PlayerDataMgr.Instance.exchangeRecord_Common.Single().amount, roundOff: false));
        Assert.False(dot.Visible);
        // The claimed card has moved down to row 2, so from here on First returns the next reward,
        // which needs 6 friends.
        Assert.Equal("claimed", ((com_card)rewards.Rewards.GetRow(2)!).StatePage.SelectedPage);

        // The game now counts more friends than the server.
        nextDay.Click(nextDay.Screen<ExchangeSuccess_CommonUI>()!.Panel.Close);
        nextDay.Advance(1);
        // Only the game's own count is raised. The row shows it capped as 6/6 and lets the player
        // claim, but the server goes by its own count and refuses with the tip checked below.
        ModuleMgr.Instance.GetModel<InfoModel>().info.invite_wakeup!.summary!.count = 99;
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.InfoUpdated);
        Assert.Equal("6/6", First(rewards).Count.Text);
        nextDay.Click(First(rewards).Claim);
        nextDay.Advance(0.5);
        form = (NM_makeupProcedure.com_rewardEmail)nextDay.Screen<ExchangeEmail_CommonUI>()!.Root!;
        form.Account.Text = form.AccountAgain.Text = "me@play.example";
        nextDay.Click(form.Confirm);
        nextDay.Advance(1);
        Assert.Equal("Convide mais amigos primeiro", nextDay.Screen<TipsUI>()!.Panel.Content.Tip.Text);
        // The refused claim must not mark its card, so the one from before stays the only claimed
        // card.
        Assert.Single(rewards.Rewards.Children.Cast<com_card>(), static row => row.StatePage.SelectedPage == "claimed");
    }

    private static com_card First(com_invite panel) => (com_card)panel.Rewards.GetRow(0)!;

    private static com_invite Open(HeadlessGame game)
    {
        game.Click(game.Screen<MoneyUI>()!.Panel.Invite);
        game.Advance(0.5);
        return game.Screen<NewMakeup_InviteUI>()!.Panel;
    }
}
