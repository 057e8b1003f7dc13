using Quillmoor.Engine;
using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class KeyTests
{
    [Fact]
    public void A_form_can_be_filled_in_with_the_keyboard()
    {
        using var game = new HeadlessGame().StartToBoard();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ExchangeAccount_oldOpen);
        game.Advance(1);
        var panel = game.Screen<ExchangeAccount_oldUI>()!.Panel;
        Write();
        game.Host.Press(Key.Enter);
        var toast = game.Screen<TipsUI>()!.Panel.Content;
        Assert.True(toast.Y > panel.Confirm.Y + panel.Confirm.Height);
        game.Host.Press(Key.Tab);
        Write();
        game.Host.Press(Key.Enter);
        Assert.Equal("me@play.example", PlayerDataMgr.Instance.account_old);

        void Write()
        {
            game.Host.Run.Input.Add(new InputEvent(InputKind.Text, Text: "me@play.example"));
            game.Advance(0.1);
        }
    }

    [Fact]
    public void Escape_closes_one_thing_at_a_time_and_pauses_the_game_last()
    {
        using var played = new PlayedGame("11", "22");
        var game = played.Game;
        GameDispatcher.Instance.Dispatch(GameMsg.PropSelected, PropSystem.Brush);
        played.Touch(0, 0);
        LogViewer.Show();
        game.Host.Press(Key.Escape);
        Assert.Equal((false, true), (LogViewer.IsShown, PlayedGame.World.PropSystem.IsPropSelected));
        game.Host.Press(Key.Escape);
        Assert.Equal((false, null), (PlayedGame.World.PropSystem.IsPropSelected, game.Screen<PauseUI>()));
        game.Host.Press(Key.Escape);
        Assert.NotNull(game.Screen<PauseUI>());
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.SettingOpen);
        AppFacade.ShowDialog(new DialogRequest("?", "yes", "no", static () => { }));
        game.Advance(1);
        game.Host.Press(Key.Escape);
        game.Advance(1);
        Assert.Equal((null, true), (game.Screen<DialogUI>(), game.Screen<SettingUI>() != null));
    }
}
