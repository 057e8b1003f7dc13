/*
 * Checks the guidance steps of a headless game, from the request to the click that ends a step.
 * Start writes a table with two steps, where step 2 requires step 1 and step 1 is kept across
 * restarts. The first test follows one step, ends the guidance and opens the game again from the
 * same home folder. The second requests step 2 from within the message that step 1 has finished.
 */
using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class GuidanceTests
{
    /// <summary>
    /// Both ids must match the rows in the table that Start writes.
    /// </summary>
    private const int First = 1;
    private const int Second = 2;

    private static GuidanceModel Guidance => ModuleMgr.Instance.GetModel<GuidanceModel>();

    [Fact]
    public void A_step_highlights_one_button_and_allows_the_next_step_when_it_is_done()
    {
        string home;
        using (var game = Start())
        {
            home = game.Home;
            var tree = game.Screen<MoneyUI>()!.Panel.Tree;
            Assert.False(Guidance.CanShowStep(Second));
            var isNextCalled = false;
            Guidance.CreateRequest(First, GuidanceTipSide.Down).SetArea(tree, clickThrough: false).SetHand(null).SetNext(() => isNextCalled = true).Show();
            var overlay = game.Screen<GuidanceUI>()!.Panel;
            // The hole of the mask must lie exactly over the tree, so both positions are compared
            // in root coordinates.
            Assert.Equal(("Here grows a tree", tree.LocalToRoot(default)), (overlay.Tip.Text, overlay.Mask.Hole.LocalToRoot(default)));
            Assert.True(overlay.TipGroup.Y > overlay.Mask.Hole.Y + tree.Height);
            // A request is refused while a step is on display.
            Assert.False(Guidance.CreateRequest(First).Show().IsValid);
            game.Click(overlay.Next);
            Assert.Equal((true, false, true), (isNextCalled, Guidance.IsGuiding, Guidance.CanShowStep(Second)));
            // A finished step still keeps clicks away from the tree. They get through only after
            // EndGuidance.
            game.Click(tree);
            Assert.Null(game.Screen<DiamondTreeUI>());

            Guidance.EndGuidance();
            game.Click(tree);
            Assert.NotNull(game.Screen<DiamondTreeUI>());
        }

        // The same home folder brings back the stored progress, so step 1 counts as done and
        // cannot show again.
        using var again = Start(home);
        Assert.Equal((false, true), (Guidance.CanShowStep(First), Guidance.IsStepDone(First)));
    }

    /// <summary>
    /// Priority and ordinary listeners both run while step 1 is still ending. The screen they open
    /// for step 2 must survive that ending, and the callbacks must still come in the order 1, 2.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_listener_can_show_the_next_step_as_soon_as_one_has_ended(bool isFirst)
    {
        using var game = Start();
        var calls = new List<int>();
        var dispatcher = UICtrlDispatcher.Instance;
        if (isFirst)
            dispatcher.AddPriorityListener(UICtrlMsg.GuidanceStepFinished, ShowNext);
        else
            dispatcher.AddListener(UICtrlMsg.GuidanceStepFinished, ShowNext);
        Guidance.CreateRequest(First).SetNext(() => calls.Add(First)).Show();
        game.Click(game.Screen<GuidanceUI>()!.Panel.Next);
        Assert.True(game.Screen<GuidanceUI>()!.Panel.Next.Visible);
        game.Click(game.Screen<GuidanceUI>()!.Panel.Next);
        Assert.Equal([First, Second], calls);
        Assert.Empty(game.Errors);

        void ShowNext(GuidanceStep finished)
        {
            // Without this check the end of step 2 would request step 2 again.
            if (finished.Id == First)
                Guidance.CreateRequest(Second).SetNext(() => calls.Add(Second)).Show();
        }
    }

    /// <summary>Starts a game with two steps, because the shipped table has none.</summary>
    private static HeadlessGame Start(string? home = null)
    {
        var game = new HeadlessGame(home).StartToBoard();
        var folder = Directory.CreateDirectory(LocalPaths.WssConfigFolder).FullName;
        // The file name has to equal the WssConfigName set below, and both must be in place before
        // Parse reads the table.
        File.WriteAllText(Path.Combine(folder, "Steps.bytes"), JsonEncryptUtil.EncryptText("""
            { "Guidance": [{ "id": 1, "tipinfo": "Here grows a tree", "isArchive": [1] }, { "id": 2, "tipinfo": "", "condition": [1] }] }
            """));
        (AppConst.Instance.WssConfigName, AppConst.Instance.WssConfigVersion) = ("Steps", "1");
        GuidanceVOModel.Instance.Parse(new JsonConfigParser(isLocal: false));
        return game;
    }
}
