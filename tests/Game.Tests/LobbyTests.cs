using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.LocalServer;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class LobbyTests
{
    [Fact]
    public void The_lobby_shows_a_full_board_that_can_be_played()
    {
        using var game = new HeadlessGame().StartToLobby();
        game.Advance(4);
        var board = GamePlayWorld.Current!.LevelEntity;
        var colors = LevelEntity.Cells.ToDictionary(cell => cell, cell => board.GetBlock(cell).Color);
        Assert.All(colors.Values, color => Assert.InRange(color, 1, GameSettingConst.BlockColorCount));
        Assert.True(LevelEntity.Cells.Count(cell => colors[cell] == colors.GetValueOrDefault((cell.X + 1, cell.Y))) > 20);
        Assert.True(UIMgr.Instance.IsExistUI(nameof(MainUI)));
        Assert.False(UIMgr.Instance.IsExistUI(nameof(LoadingUI)));
        Assert.Equal("", string.Join("\n", game.Errors.Where(line => !line.Contains("Audio/", StringComparison.Ordinal))));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_button_of_the_lobby_opens_a_screen(bool isAllOn)
    {
        var settings = ServerSettings.Load();
        settings.GiftsSwitch = isAllOn;
        var values = new Dictionary<string, string> { [nameof(FeatureSwitch.isOpenTaskAchievement)] = isAllOn.ToString() };
        using var game = new HeadlessGame(values: values, settings: settings).StartToBoard();
        var buttons = new UIComponent[] { game.Screen<MoneyUI>()!.Panel, game.Screen<MainUI>()!.Panel }
            .SelectMany(static panel => panel.Children.OfType<UIButton>()).Where(static button => button is { Visible: true, Touchable: true }).ToList();
        Assert.Contains("settings", buttons.Select(static button => button.Name));
        Assert.All(["records", "raffle", "tasks"], name => Assert.Equal(isAllOn, buttons.Exists(button => button.Name == name)));
        foreach (var button in buttons)
        {
            Assert.True(game.Host.Run.UI.CanClick(button), $"{button.Name} is covered");
            var before = UIMgr.Instance.OpenUIs.ToList();
            game.Click(button);
            game.Advance(0.5);
            var opened = UIMgr.Instance.OpenUIs.Except(before).Reverse().ToList();
            Assert.True(opened.Count > 0, $"{button.Name} opens no screen");
            foreach (var screen in opened)
                screen.RequestClose();
            game.Advance(1);
        }
    }

    [Fact]
    public void Messages_for_screens_without_their_data_cause_no_exception()
    {
        using var game = new HeadlessGame().StartToBoard();
        foreach (var field in typeof(UICtrlMsg).GetFields())
        {
            MsgRegistry.Dispatch($"{nameof(UICtrlMsg)}.{field.Name}");
            game.Advance(0.1);
        }
        Assert.DoesNotContain(game.Errors, static line => line.Contains("Exception", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("click", nameof(SignUI), nameof(ExchangeCondition_oldUI), nameof(HelpUI))]
    [InlineData("double click", nameof(SignUI), nameof(ExchangeCondition_oldUI), nameof(HelpUI))]
    [InlineData("Escape", nameof(SignUI), nameof(ExchangeCondition_oldUI), nameof(HelpUI))]
    [InlineData("click", nameof(SignUI), nameof(CheckInUI), nameof(ReferralCodeUI), nameof(HelpUI))]
    public void A_new_player_reaches_the_board_by_closing_the_first_popups(string way, params string[] popups)
    {
        var hasCheckIn = popups.Contains(nameof(CheckInUI));
        using var game = new HeadlessGame(values: hasCheckIn ? new Dictionary<string, string> { ["isOpenCheckIn"] = "true", ["isOpenInvite"] = "true" } : null);
        game.Server.Settings.GiftsSwitch = !hasCheckIn;
        game.StartToLobby();
        var seen = new List<string>();
        Assert.True(game.Host.AdvanceUntil(() => BotPlayer.CanTap || CloseTopPopup(), 60));
        Assert.Equal(popups, seen);

        bool CloseTopPopup()
        {
            if (UIMgr.Instance.OpenUIs.LastOrDefault(static ui => ui.UIInfo.HasMask) is not { Root: { } panel } popup)
                return false;
            seen.Add(popup.UIName);
            game.Advance(1);
            var close = panel.GetChild("close")!;
            var at = close.LocalToRoot(close.Size / 2);
            if (way == "Escape")
                game.Host.Press(Key.Escape);
            else
                game.Host.Click(at.X, at.Y);
            if (way == "double click")
                game.Host.Click(at.X, at.Y, clicks: 2);
            return false;
        }
    }

    [Fact]
    public void The_sky_next_to_the_game_is_dimmed_by_a_popup_but_not_by_a_full_screen()
    {
        using var game = new HeadlessGame(width: 640, height: 400).StartToBoard();
        using var sky = new SKBitmap(9, 16);
        sky.Erase(SKColors.White);
        game.Host.Run.Sides.Backdrop = game.Host.Run.Sides.Horizon = new ImageTexture(SKImage.FromBitmap(sky));
        Assert.Equal(SKColors.White, SideAfter(UICtrlMsg.TaskAchievenmentOpen));
        Assert.NotEqual(SKColors.White, SideAfter(UICtrlMsg.SettingOpen));

        SKColor SideAfter(Msg opening)
        {
            UICtrlDispatcher.Instance.Dispatch(opening);
            game.Advance(1);
            using var picture = SKBitmap.FromImage(game.Host.Picture());
            return picture.GetPixel(20, 200);
        }
    }

    [Fact]
    public void A_lost_connection_opens_the_reconnect_screen_and_the_next_login_closes_it()
    {
        using var game = new HeadlessGame().StartToLobby();
        game.SetServerReachable(false);
        game.Advance(1);
        Assert.DoesNotContain(Channel.Current.GetAid()!, game.Screen<ReconnectUI>()!.Panel.Info.Text);
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(() => game.Screen<ReconnectUI>() == null, 60));
        Assert.Equal(NetStatus.LoginSuccess, WSNetMgr.Instance.NetStatus);
    }
}
