using Quillmoor.Engine;

namespace Quillmoor.Headless;

/// <summary>Plays as a player would: it taps the largest group and answers every screen that opens.</summary>
public sealed class BotPlayer(HeadlessGame game)
{
    private const double Patience = 60;
    private static readonly string[] Answers = ["claim", "receive", "watch", "revive", "close"];
    private static readonly string[] Refusals = ["close", "giveUp", "claim"];

    /// <summary>Whether it takes what is offered for a video: gifts, tools and a revival.</summary>
    public bool TakesOffers { get; set; } = true;

    /// <summary>Plays until the test is true; false when nothing goes on any more.</summary>
    public bool PlayUntil(Func<bool> isEnough)
    {
        while (!isEnough())
        {
            if (!game.Host.AdvanceUntil(() => isEnough() || CanTap || FindAnswer() != null, Patience))
                return false;
            if (!isEnough())
                Act();
        }
        return true;
    }

    /// <summary>The board takes a tap now.</summary>
    public static bool CanTap => GamePlayWorld.Current is { IsAtRest: true } && CameraMgr.Instance.IsRaycastEnabled;

    private void Act()
    {
        if (FindAnswer() is { } button)
        {
            game.Click(button);
            return;
        }
        var cell = GamePlayWorld.Current!.LevelEntity.GetLargestGroup()[0];
        var at = CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition(cell));
        game.Host.Click(at.X, at.Y);
    }

    /// <summary>The button of the screen in front that leads on.</summary>
    private UIObject? FindAnswer()
    {
        var screen = UIMgr.Instance.OpenUIs.LastOrDefault(static ui => ui is { IsOpen: true, UIInfo.HasMask: true });
        return (TakesOffers ? Answers : Refusals).Select(name => screen?.Root?.GetChild(name)).FirstOrDefault(static button => button is { Visible: true, Touchable: true });
    }
}
