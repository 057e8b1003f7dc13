using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PopupTests
{
    [Fact]
    public void A_reward_can_be_collected_once_and_only_after_its_animation()
    {
        using var game = new HeadlessGame(values: new Dictionary<string, string> { ["isOpenCommonCongratulation"] = "true" }).StartToBoard();
        var collected = 0;
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CommonCongratulationOpen, new CongratulationData("congratulation_diamond", 20, "You've got {0} Coins", () => collected++));
        var panel = game.Screen<CommonCongratulationUI>()!.Panel;
        Assert.Equal(("You've got 20 Coins", true), (panel.Amount.Text, panel.Icon.Url.Length > 0));
        game.Click(panel.Collect);
        Assert.Equal(0, collected);
        game.Advance(1);
        game.Click(panel.Collect);
        game.Click(panel.Collect);
        Assert.Equal(1, collected);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_an_optional_update_can_be_closed(bool isMust)
    {
        using var game = new HeadlessGame().StartToBoard();
        var next = 0;
        if (isMust)
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.MandatoryUpdate, new Update());
        else
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.OptionalUpdate, new UpdateNotice(new Update(), () => next++));
        game.Advance(1);
        game.Click(game.Screen<UpdataUI>()!.Panel.Close);
        Assert.Equal((isMust, isMust ? 0 : 1), (GameFlags.Instance.IsUpdateViewOpen, next));
    }

    [Fact]
    public void A_second_question_waits_for_the_answer_to_the_first()
    {
        using var game = new HeadlessGame().StartToBoard();
        var answers = new List<string>();
        foreach (var text in new[] { "first", "second" })
            AppFacade.ShowDialog(new DialogRequest(text, "yes", "no", () => answers.Add(text + " yes"), () => answers.Add(text + " no")));
        for (var i = 0; i < 2; i++)
        {
            game.Advance(1);
            var panel = game.Screen<DialogUI>()!.Panel;
            game.Click(i == 0 ? panel.Main : panel.Second);
        }
        game.Advance(1);
        Assert.Equal(["first yes", "second no"], answers);
        Assert.Null(game.Screen<DialogUI>());
    }

    [Fact]
    public void The_callback_of_a_popup_runs_once_however_the_popup_closes()
    {
        using var game = new HeadlessGame().StartToBoard();
        var (calls, second) = (0, 0);
        foreach (var close in new Action<BaseUI>[] { static popup => popup.RequestClose(), static popup => popup.Close() })
        {
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FreeDiamondOpen, () => calls++);
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FreeDiamondOpen, () => second++);
            Assert.Equal(calls + 1, second);
            close(game.Screen<FreeDiamondUI>()!);
            game.Advance(1);
        }
        Assert.Equal(2, calls);
    }
}
