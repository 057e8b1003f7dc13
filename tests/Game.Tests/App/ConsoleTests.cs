using Quillmoor.Engine;
using Quillmoor.Headless;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ConsoleTests
{
    [Fact]
    public void F12_opens_the_console_which_shows_every_page_and_copies_a_line_with_its_stack()
    {
        using var game = new HeadlessGame(isDev: true).StartToLobby();
        game.Host.Press(Key.F12);
        var console = DebuggerConsoleMB.Debugger!;
        game.Host.Run.Log.Error("on purpose");
        game.Advance(0.1);
        game.Click(Find(game.Host.Run.UI, "on purpose"));
        game.Click(Find(game.Host.Run.UI, "COPY"));
        Assert.StartsWith("on purpose" + Environment.NewLine + Environment.NewLine + "   at ", game.Host.Clipboard);

        foreach (var side in new[] { 650, 100 })
        {
            console.WindowRect = SKRect.Create(side, side);
            foreach (var path in Pages(console.Root, ""))
            {
                Assert.True(console.SelectDebuggerWindow(path));
                game.Advance(0.05);
                using var picture = game.Host.Picture();
            }
        }
        console.ResetLayout();
        console.SelectDebuggerWindow("GM/Logic");
        game.Advance(0.1);
        game.Click(Find(game.Host.Run.UI, "Videos seen +1"));
        game.Advance(0.1);
        Assert.Equal("1 videos seen", Find(game.Host.Run.UI, " videos seen").Text);
        console.SelectDebuggerWindow("Console");
        game.Advance(0.1);
        game.Click(game.Host.Run.UI.Descendants.OfType<UIText>().Last(static text => text.Text.StartsWith("Warning (", StringComparison.Ordinal)));
        var lines = (ConsoleWindow)console.GetDebuggerWindow("Console")!;
        Assert.Equal((false, true), (lines.WarningFilter, lines.ErrorFilter));
        LogUtil.Log("the newest");
        game.Advance(0.1);
        game.Click(Find(game.Host.Run.UI, "the newest"));
        game.Click(Find(game.Host.Run.UI, "Clear All"));
        game.Advance(0.1);
        Assert.Equal(["on purpose"], game.Errors);
        game.Host.Press(Key.F12);
        Assert.False(console.Enabled);
    }

    [Fact]
    public void The_scale_of_the_console_is_kept_after_a_restart()
    {
        var home = TemporaryFolder.Create();
        using (var game = new HeadlessGame(home, isDev: true).StartToLobby())
        {
            game.Host.Press(Key.F12);
            DebuggerConsoleMB.Debugger!.SelectDebuggerWindow("Other/Settings");
            DebuggerConsoleMB.Debugger.WindowScale = 0.5;
        }
        using var next = new HeadlessGame(home, isDev: true).StartToLobby();
        next.Host.Press(Key.F12);
        Assert.Equal(0.5, DebuggerConsoleMB.Debugger!.WindowScale);
    }

    [Fact]
    public void A_restart_closes_the_console_and_F12_opens_a_new_one()
    {
        using var game = new HeadlessGame(isDev: true).StartToLobby();
        game.Host.Press(Key.F12);
        GameMgr.Restart();
        game.Advance(0.1);
        Assert.Equal(0, CountViews());
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown, 60));
        game.Host.Press(Key.F12);
        Assert.Equal(1, CountViews());

        int CountViews() => game.Host.Run.UI.Children.Count(static child => child.Name == nameof(DebuggerConsoleMB));
    }

    [Fact]
    public void A_release_build_has_no_console_but_can_show_the_log()
    {
        using var game = new HeadlessGame().StartToLobby();
        game.Host.Press(Key.F12);
        GMMgr.OpenDebugConsole();
        Assert.Null(DebuggerConsoleMB.Debugger);
        LogViewer.Show();
        game.Advance(0.1);
        Assert.Equal(["Console"], DebuggerConsoleMB.Debugger!.Root.GetDebuggerWindowNames());
        game.Click(Find(game.Host.Run.UI, "Close"));
        Assert.False(DebuggerConsoleMB.Debugger.Enabled);
    }

    private static UIText Find(UIComponent item, string ending) =>
        item.Descendants.OfType<UIText>().Last(text => text.Text.EndsWith(ending, StringComparison.Ordinal));

    private static IEnumerable<string> Pages(DebuggerWindowGroup group, string path) => group.GetDebuggerWindowNames().SelectMany(name =>
        group.GetDebuggerWindow(name) is DebuggerWindowGroup inner ? Pages(inner, $"{path}{name}/") : [path + name]);
}
