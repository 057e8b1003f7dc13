/*
 * Checks how often a kind of reward can be used in a day, from the refusal at the limit and its
 * message to the reset on a new day and the stored record.
 */
using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ModuleControlTests
{
    [Fact]
    public void A_kind_of_reward_is_available_up_to_its_daily_limit()
    {
        using var game = new HeadlessGame().StartToLobby();
        var reached = new List<string>();
        CtrlDispatcher.Instance.AddListener(CtrlMsg.ModuleLimitReached, reached.Add);
        // The lower limit of 2 applies to this new player, so the third use is refused although
        // useCount is 5.
        var eggs = ModuleControlVOModel.Instance.GetVO(ModuleControlVOSKey.eggs)!;
        (eggs.newUseCount, eggs.useCount) = (2, 5);
        ModuleControlVOModel.Instance.GetVO(ModuleControlVOSKey.reward)!.isClose = true;

        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(static _ => ModuleControlCtrl.Use(ModuleControlVOSKey.eggs)));
        // A forced use passes the limit and is still counted, so 2 becomes 3.
        Assert.True(ModuleControlCtrl.Use(ModuleControlVOSKey.eggs, force: true));
        Assert.Equal((3, false), (ModuleControlCtrl.GetUseCount(ModuleControlVOSKey.eggs), ModuleControlCtrl.Use(ModuleControlVOSKey.reward)));
        // A key without a row has no limit.
        Assert.All(Enumerable.Range(0, 20), static _ => Assert.True(ModuleControlCtrl.Use("no row")));
        Assert.Equal([ModuleControlVOSKey.eggs], reached);

        CtrlDispatcher.Instance.Dispatch(CtrlMsg.NewDay);
        Assert.True(ModuleControlCtrl.CanUse(ModuleControlVOSKey.eggs));
        game.Advance(10);
        Assert.Empty(game.StoredRecord().moduleControlDict);
    }
}
