using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class BroadcastTests
{
    [Fact]
    public void Broadcasts_appear_by_priority_and_the_banner_closes_after_the_last_one()
    {
        using var game = new HeadlessGame().StartToBoard();
        game.Host.AdvanceUntil(() => game.Screen<BroadcastUI>() == null, 30);
        GameFlags.Instance.ShowBroadcast = false;
        foreach (var (weight, text) in new[] { (1, "light"), (5, "first"), (5, "Check In/Robot Ann") })
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.BroadcastAdded, new S2C_broadcast_data { pri = weight, msg = new BroadcastMsg { def = text } });
        Assert.Null(game.Screen<BroadcastUI>());

        GameFlags.Instance.ShowBroadcast = true;
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.ShowBroadcasts);
        var line = game.Screen<BroadcastUI>()!.Panel.Line;
        var seen = new List<string>();
        game.Host.AdvanceUntil(() =>
        {
            foreach (var text in new[] { line.First, line.Second }.Where(text => text.X < line.Width && !seen.Contains(text.Text)))
                seen.Add(text.Text);
            return game.Screen<BroadcastUI>() == null;
        }, 60);
        Assert.Equal(["first", "Congratulations on Robot Ann get 18000 coins", "light"], seen);
        Assert.Null(game.Screen<BroadcastUI>());
    }

    [Theory]
    [InlineData("de", "Eine Speicherdatei war beschädigt", -1)]
    [InlineData("ar", "كان أحد ملفات الحفظ تالفًا", 1)]
    public void Lost_settings_are_announced_in_the_players_language_with_the_first_word_first(string language, string beginning, int direction)
    {
        var home = TemporaryFolder.Create();
        File.WriteAllText(Path.Combine(home, "settings.json"), "{");
        using var game = new HeadlessGame(home, language: language).StartToLobby();
        game.Advance(1);
        var text = game.Screen<BroadcastUI>()!.Panel.Line.First;
        Assert.StartsWith(beginning, text.Text);
        var x = text.X;
        game.Advance(0.1);
        Assert.Equal(direction, Math.Sign(text.X - x));
    }
}
