namespace Quillmoor;

/// <summary>What removals are worth and what a level asks for.</summary>
public sealed class ScoreSystem : BaseECSSystem
{
    private const int StepBeyondTable = 8000;

    private bool isTargetNew;

    public ScoreSystem(GamePlayWorld world) : base(world) =>
        GameDispatcher.Instance.AddPriorityListener(GameMsg.EliminateStart, count => Add(ScoreForCount(count)));

    /// <summary>The score of the run.</summary>
    public static int CurrentScore { get => QMLocalDataCtrl.Instance.Exp; set => QMLocalDataCtrl.Instance.Exp = value; }

    public static bool IsTargetReached => CurrentScore >= TargetScore();

    /// <summary>As the player reads it: 18,450.</summary>
    public static string TextOf(int score) => score.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>The score of the current level's end. Beyond the table it rises by the same step each level.</summary>
    public static int TargetScore()
    {
        var level = QMLocalDataCtrl.Instance.CurLevel;
        var table = TargetScoresVOModel.Instance;
        var last = table.GetLastId();
        return table.HasId(level) ? table.GetVO(level)!.targetScores : (table.GetLastVO()?.targetScores ?? 0) + Math.Max(0, level - last) * StepBeyondTable;
    }

    public void Add(int points)
    {
        var wasReached = IsTargetReached;
        CurrentScore += points;
        isTargetNew |= !wasReached && IsTargetReached;
    }

    /// <summary>Returns true once after the score has reached the target.</summary>
    public bool TakeNewTarget()
    {
        var isNew = isTargetNew;
        isTargetNew = false;
        return isNew;
    }

    /// <summary>The bonus at the end of a level, by the number of blocks that are left.</summary>
    public static int BonusFor(int blocks)
    {
        var rewards = RewardScoresVOModel.Instance.GetVOList();
        return rewards[Math.Min(blocks, rewards.Count - 1)].rewardScores;
    }

    /// <summary>What a block is worth by its place in its group.</summary>
    public static int ScoreOfBlock(int position) => EliminateScoreVOModel.Instance.GetVO(position)?.score ?? 0;

    /// <summary>What a whole group is worth.</summary>
    public static int ScoreForCount(int count) => Enumerable.Range(1, Math.Max(0, count)).Sum(ScoreOfBlock);
}
