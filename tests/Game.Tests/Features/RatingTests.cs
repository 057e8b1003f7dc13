using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class RatingTests
{
    [Theory]
    [InlineData(null, true)]
    [InlineData(4, true)]
    [InlineData(2, false)]
    public void Only_good_ratings_lead_to_the_store(int? tapped, bool isStoreOpened)
    {
        using var game = new HeadlessGame().StartToBoard();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RateUsOpen);
        game.Advance(0.5);
        var panel = game.Screen<RateUsUI>()!.Panel;
        if (tapped is { } star)
            game.Click(panel.Stars.GetRow(star)!);
        Assert.Equal(tapped + 1 ?? 4, panel.Stars.Children.Count(static star => ((CS602_rateUs.btn_star)star).StatePage.SelectedIndex == 1));
        game.Click(panel.Submit);
        Assert.Equal((isStoreOpened, true, null), (game.Host.OpenedAddresses.Count > 0, QMLocalDataCtrl.Instance.IsRate, game.Screen<RateUsUI>()));
    }
}
