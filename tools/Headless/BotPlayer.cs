using Quillmoor.Engine;

namespace Quillmoor.Headless;

/// <summary>Plays like a player: clicks the largest group and answers every popup.</summary>
public sealed class BotPlayer(HeadlessGame game)
{
    private const double Timeout = 60;
    private static readonly string[] Offers = ["claim", "receive", "watch"];
    private static readonly string[] Refusals = ["close", "giveUp", "claim"];

    /// <summary>Seconds of game time after which <see cref="PlayUntil"/> gives up, so that a test of a game without an end fails.</summary>
    public double Limit { get; set; } = 3600;

    /// <summary>True if the bot accepts gifts and tools that are offered for a video.</summary>
    public bool TakesOffers { get; set; } = true;

    /// <summary>Number of lost levels that the bot will repeat.</summary>
    public int Revivals { get; set; }

    /// <summary>True if the bot turns the four cards after each level.</summary>
    public bool TurnsCards { get; set; }

    /// <summary>Delay before each click in seconds.</summary>
    public double Thinking { get; set; }

    /// <summary>Selects the block to click.</summary>
    public Func<LevelEntity, (int X, int Y)> Choose { get; set; } = static board => board.GetLargestGroup()[0];

    /// <summary>Plays until the test is true. Returns false if nothing happens for a minute, or after <see cref="Limit"/>.</summary>
    public bool PlayUntil(Func<bool> isEnough)
    {
        var end = game.Host.Run.Clock.UnscaledTime + Limit;
        while (!isEnough())
        {
            if (game.Host.Run.Clock.UnscaledTime > end || !game.Host.AdvanceUntil(() => isEnough() || CanTap || FindAnswer() != null, Timeout))
                return false;
            if (!isEnough())
                Act();
        }
        return true;
    }

    /// <summary>True if the board accepts a tap.</summary>
    public static bool CanTap => GamePlayWorld.Current is { IsAtRest: true } && CameraMgr.Instance.IsRaycastEnabled;

    private void Act()
    {
        if (FindAnswer() is { } button)
        {
            game.Click(button);
            if (button.Name == "revive")
                Revivals--;
            return;
        }
        game.Advance(Thinking);
        if (!CanTap)
            return;
        var cell = Choose(GamePlayWorld.Current!.LevelEntity);
        var at = CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition(cell));
        game.Host.Click(at.X, at.Y);
    }

    /// <summary>Returns the button that answers the top screen, or null.</summary>
    private UIObject? FindAnswer()
    {
        var screen = UIMgr.Instance.OpenUIs.LastOrDefault(static ui => ui is { IsOpen: true, UIInfo.HasMask: true });
        if (TurnsCards && screen is FlopCardUI cards)
            return cards.Panel.Children.OfType<NM_flipCard.btn_card>().FirstOrDefault(static card => card.FacePage.SelectedIndex == 0);
        string[] answers = [.. TakesOffers ? Offers : [], .. Revivals > 0 ? ["revive"] : Array.Empty<string>(), .. Refusals];
        return answers.Select(name => screen?.Root?.GetChild(name)).FirstOrDefault(static button => button is { Visible: true, Touchable: true });
    }
}
