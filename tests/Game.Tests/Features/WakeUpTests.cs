using Quillmoor.Headless;
using Xunit;
using static Quillmoor.C502_wakeUp;

namespace Quillmoor.Tests;

public sealed class WakeUpTests
{
    private static int Credit => PlayerDataMgr.Instance.Credit;

    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_video_wakes_friends_up_and_pays_once_for_each(int framesToLoss)
    {
        using var game = new HeadlessGame().StartToLobby();
        game.Server.Settings.WakeupCredit = 50;
        // Friends fall asleep on the day after they have joined.
        game.Server.Settings.Friends[1] = game.Server.Settings.Friends[1] with { FromDay = 0 };
        var start = Credit;
        new BotPlayer(game) { TakesOffers = false }.PlayUntil(static () => BotPlayer.CanTap);
        TaskProgressMgr.Instance.AddProgress(TaskKeys.Shares, 1);
        game.Advance(4);
        game.Click(game.Screen<MoneyUI>()!.Panel.Invite);
        game.Advance(1);
        game.Click(game.Screen<NewMakeup_InviteUI>()!.Panel.WakeUp);
        game.Advance(1);
        var panel = game.Screen<WakeUpUI>()!.Panel;
        Assert.Equal(("2", "1", $"{start}", true), (panel.Invited.Text, panel.Sleeping.Text, panel.Credits.Amount.Text, panel.WakeUp.Enabled));
        game.Click(panel.WakeUp);
        if (framesToLoss < 0)
            Assert.True(game.Host.AdvanceUntil(() => game.Screen<RewardTransitionUI>() != null, 5));
        else
        {
            game.Advance(framesToLoss / 60.0);
            game.LoseServer();
        }
        game.Advance(4);
        Assert.Equal(("0", "50", $"{start + 50}", false), (panel.Sleeping.Text, panel.Total.Text, panel.Credits.Amount.Text, panel.WakeUp.Enabled));
        Assert.Equal((start + 50, "50"), (Credit, ((com_wakeUpItem)panel.Rows.GetRow(1)!).Commission.Text));
        game.Click(panel.Invite);
        game.Advance(1);
        Assert.NotNull(game.Screen<NewMakeup_InviteUI>());
        Assert.Empty(game.Errors);
    }
}
