namespace Quillmoor;

/// <summary>Calculates points, bonuses and targets.</summary>
public sealed class ScoreSystem : BaseECSSystem
{
    private const int StepBeyondTable = 8000;

    private bool isTargetNew;

    public ScoreSystem(GamePlayWorld world) : base(world) =>
        GameDispatcher.Instance.AddPriorityListener(GameMsg.EliminateStart, count => Add(ScoreForCount(count)));

    /// <summary>The score of the run.</summary>
    public static int CurrentScore { get => QMLocalDataCtrl.Instance.Exp; set => QMLocalDataCtrl.Instance.Exp = value; }

    public static bool IsTargetReached => CurrentScore >= TargetScore();

    /// <summary>Formats a score as on the screen: 18,450.</summary>
    public static string TextOf(int score) => score.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Returns the score that the current level requires. After the last row of the table it rises by a fixed step.</summary>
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

    /// <summary>Returns the bonus at the end of a level for the number of blocks that are left.</summary>
    public static int BonusFor(int blocks)
    {
        var rewards = RewardScoresVOModel.Instance.GetVOList();
        return rewards[Math.Min(blocks, rewards.Count - 1)].rewardScores;
    }

    /// <summary>Returns the points for the n-th block of a group.</summary>
    public static int ScoreOfBlock(int position) => EliminateScoreVOModel.Instance.GetVO(position)?.score ?? 0;

    /// <summary>Returns the points for a group of this size.</summary>
    public static int ScoreForCount(int count) => Enumerable.Range(1, Math.Max(0, count)).Sum(ScoreOfBlock);
}
