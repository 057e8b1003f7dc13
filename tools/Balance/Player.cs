using Quillmoor.Headless;

namespace Quillmoor.Balance;

/// <summary>Figures at the end of a level.</summary>
internal sealed record Level(int Number, double Minute, int Score, int Target, double Cash, double Diamonds, bool IsLost)
{
    /// <summary>True if the score had reached the target after a quarter of the taps. The others then decide nothing.</summary>
    public bool IsDecidedEarly { get; init; }

    /// <summary>True if the target was not yet reached after three quarters of the taps.</summary>
    public bool IsOpenLate { get; init; }

    /// <summary>Number of tools that were offered for a video.</summary>
    public int Offers { get; init; }

    public override string ToString() =>
        $"{Minute,7:F1} min  level {Number,3}  {Score,7} of {Target,7}  USD {Cash,8:F2}  {Diamonds,8:F0}{(IsLost ? "  over" : "")}";
}

/// <summary>Plays a game in the chosen way for some minutes of game time.</summary>
internal static class Player
{
    public static readonly string[] Ways = ["random", "largest", "careful", "ahead", "wheel", "free"];

    public static List<Level> Play(Options options, int seed)
    {
        using var game = new HeadlessGame(seed: seed).StartToBoard();
        var levels = new List<Level>();
        var start = game.Host.Run.Clock.Time;
        double Minute() => (game.Host.Run.Clock.Time - start) / 60;
        var (scores, offers) = (new List<int>(), 0);
        void Note(bool isLost)
        {
            var target = ScoreSystem.TargetScore();
            levels.Add(new Level(QMLocalDataCtrl.Instance.CurLevel, Minute(), ScoreSystem.CurrentScore, target,
                PlayerDataMgr.Instance.PPCoin, PlayerDataMgr.Instance.diamond, isLost)
            {
                IsDecidedEarly = scores.Count > 0 && scores[scores.Count / 4] >= target,
                IsOpenLate = scores.Count > 0 && scores[scores.Count * 3 / 4] < target,
                Offers = offers,
            });
            scores.Clear();
            offers = 0;
        }

        if (options.Way is "wheel" or "free")
        {
            while (Minute() < options.Minutes)
                PressGift(game, options.Way);
            Note(isLost: false);
            return levels;
        }
        GameDispatcher.Instance.AddPriorityListener(GameMsg.GoNextLevel, () => Note(isLost: false));
        GameDispatcher.Instance.AddPriorityListener(GameMsg.GoRestart, () => Note(isLost: true));
        GameDispatcher.Instance.AddPriorityListener(GameMsg.GoRevival, scores.Clear);
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.PropPushOpen, () => offers++);
        var choose = GetWay(options.Way);
        var bot = new BotPlayer(game)
        {
            TakesOffers = options.TakesOffers,
            Revivals = options.Revivals,
            TurnsCards = options.TurnsCards,
            Thinking = options.Thinking,
            Limit = (options.Minutes + 60) * 60,
            Choose = board =>
            {
                scores.Add(ScoreSystem.CurrentScore);
                return choose(board);
            },
        };
        bot.PlayUntil(() => Minute() >= options.Minutes || (options.IsOneRun && levels is [.., { IsLost: true }]));
        return levels;
    }

    private static Func<LevelEntity, (int X, int Y)> GetWay(string way) => way switch
    {
        "random" => static board => MathUtil.RandomItem(board.GetEliminableGroups())![0],
        "largest" => static board => board.GetLargestGroup()[0],
        "ahead" => static board => board.GetEliminableGroups().MaxBy(group => ScoreAfter(board, group))![0],
        _ => new Careful().Choose,
    };

    /// <summary>Returns the points of the level's rest if this group is removed first, and then always the largest one.</summary>
    private static int ScoreAfter(LevelEntity board, List<(int X, int Y)> group)
    {
        var forecast = new BoardForecast(board);
        return forecast.Remove(group) + forecast.PlayLargestGroups();
    }

    /// <summary>Turns the wheel or claims the gift if a video is available.</summary>
    private static void PressGift(HeadlessGame game, string way)
    {
        if (way == "wheel")
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GameTurntableOpen);
        else
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FreeDiamondOpen, null);
        game.Advance(0.5);
        if (way == "wheel" && game.Screen<GameTurntableUI>() is { Panel.Spin.Enabled: true } wheel)
            game.Click(wheel.Panel.Spin);
        else if (game.Screen<FreeDiamondUI>() is { } gift)
            game.Click(gift.Panel.Claim);
    }

    /// <summary>Removes the most common colour of a new board last, because this colour forms large groups by then.</summary>
    private sealed class Careful
    {
        private int saved;

        public (int X, int Y) Choose(LevelEntity board)
        {
            var cells = board.GetActiveCells();
            if (cells.Count == LevelData.Size * LevelData.Size)
                saved = cells.GroupBy(cell => board.GetBlock(cell).Color).MaxBy(static color => color.Count())!.Key;
            var groups = board.GetEliminableGroups().ToLookup(group => board.GetBlock(group[0]).Color == saved);
            return (groups[false].MaxBy(static group => group.Count) ?? groups[true].MinBy(static group => group.Count))![0];
        }
    }
}
