using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class SignTests
{
    private static readonly DateTimeOffset FirstDay = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    [Fact]
    public void Each_day_pays_once_and_the_next_popup_waits_for_the_sign_in()
    {
        string home;
        using (var game = new HeadlessGame(start: FirstDay).StartToLobby())
        {
            home = game.Home;
            var panel = game.Screen<SignUI>()!.Panel;
            Assert.Null(game.Screen<ExchangeCondition_oldUI>());
            game.Advance(1);
            var dot = game.Screen<MoneyUI>()!.Panel.Sign.Dot;
            Assert.True(dot.Visible);
            game.Click(panel.Claim);
            game.Click(panel.Claim);
            game.Advance(5);
            var reward = SignVOModel.Instance.GetVO(1)!.value;
            Assert.Equal(($"{reward}.00", reward), (game.Screen<MoneyUI>()!.Panel.Diamonds.Amount.Text, PlayerDataMgr.Instance.diamond));
            Assert.False(panel.Claim.Visible || dot.Visible);
            game.Click(panel.Close);
            game.Advance(1);
            Assert.NotNull(game.Screen<ExchangeCondition_oldUI>());
        }

        using (var sameDay = new HeadlessGame(home, start: FirstDay.AddHours(1)).StartToLobby())
            Assert.Null(sameDay.Screen<SignUI>());

        using (var nextDay = new HeadlessGame(home, start: FirstDay.AddDays(1)).StartToLobby())
        {
            nextDay.Advance(1);
            nextDay.Click(nextDay.Screen<SignUI>()!.Panel.Claim);
            Assert.Equal(0, PlayerDataMgr.Instance.PPCoin);
        }

        // The player quit before the server had paid the reward.
        using var afterwards = new HeadlessGame(home, start: FirstDay.AddDays(1).AddHours(1)).StartToLobby();
        Assert.Equal(
            (SignVOModel.Instance.GetVO(1)!.value, SignVOModel.Instance.GetVO(2)!.value), (PlayerDataMgr.Instance.diamond, PlayerDataMgr.Instance.PPCoin));
    }

    [Theory]
    [InlineData(true, false, false)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    public void The_sign_in_opens_on_a_new_day_in_a_running_game(bool isConnected, bool isPopupOpen, bool isMoving)
    {
        using var game = new HeadlessGame(start: FirstDay.AddHours(12).AddSeconds(-30)).StartToBoard();
        PlayerDataMgr.Instance.todaySign = true;
        if (isPopupOpen)
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.SignOpen);
        if (isMoving)
            PlayedGame.World.Hold("move");
        game.SetServerReachable(isConnected);
        game.Advance(60);
        Assert.Equal(isConnected && !isMoving, game.Screen<SignUI>() != null);
        game.SetServerReachable(true);
        PlayedGame.World.Release("move");
        Assert.True(game.Host.AdvanceUntil(() => game.Screen<SignUI>() != null, 60));
        Assert.True(game.Screen<SignUI>()!.Panel.Claim.Visible);
        Assert.Equal(2, CommonUtil.Instance.GetLoginDays());
    }

    [Fact]
    public void The_sign_in_ends_with_its_last_day()
    {
        using var game = new HeadlessGame(start: FirstDay).StartToLobby();
        var rows = SignVOModel.Instance.GetVOList();
        var model = ModuleMgr.Instance.GetModel<SignModel>();
        PlayerDataMgr.Instance.lastSign = rows[^2].id;
        Assert.Equal((SignState.Signed, SignState.Today), (model.GetState(rows[^2]), model.GetState(rows[^1])));
        model.Sign();
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.NewLoginDay);
        Assert.Equal((false, SignState.Signed), (model.CanSign, model.GetState(rows[^1])));
    }

    [Fact]
    public void Every_day_of_the_sign_in_pays()
    {
        using var game = new HeadlessGame(start: FirstDay).StartToBoard();
        var model = ModuleMgr.Instance.GetModel<SignModel>();
        while (model.CanSign)
        {
            model.Sign();
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.NewLoginDay);
            game.Advance(4);
        }
        int Sum(SignReward kind) => SignVOModel.Instance.GetVOList().Where(row => SignModel.RewardType(row) == kind).Sum(SignModel.RewardValue);
        Assert.Equal((Sum(SignReward.Diamonds), Sum(SignReward.Cash)), (PlayerDataMgr.Instance.diamond, PlayerDataMgr.Instance.PPCoin));
    }
}
