using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class BroadcastTests
{
    [Fact]
    public void Messages_pass_by_in_the_order_of_their_weight_and_the_banner_goes_with_the_last()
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
        Assert.Equal(["first", "Congratulations on Robot Ann get $1 cash gift", "light"], seen);
        Assert.Null(game.Screen<BroadcastUI>());
    }

    [Fact]
    public void A_player_hears_in_his_language_that_his_settings_were_lost()
    {
        var home = TemporaryFolder.Create();
        File.WriteAllText(Path.Combine(home, "settings.json"), "{");
        using var game = new HeadlessGame(home, language: "de").StartToLobby();
        game.Advance(1);
        var line = game.Screen<BroadcastUI>()!.Panel.Line;
        Assert.StartsWith("Eine Datei des Spiels war beschädigt", line.First.Text);
    }
}
