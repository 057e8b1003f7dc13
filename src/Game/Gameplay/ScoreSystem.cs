namespace Quillmoor;

/// <summary>What removals are worth and what a level asks for.</summary>
public static class ScoreSystem
{
    private const int StepBeyondTable = 8000;

    public static int CurrentScore => QMLocalDataCtrl.Instance.Exp;

    /// <summary>The score of the current level's end. Beyond the table it rises by the same step each level.</summary>
    public static int TargetScore()
    {
        var level = QMLocalDataCtrl.Instance.CurLevel;
        var table = TargetScoresVOModel.Instance;
        var last = table.GetLastId();
        return table.HasId(level) ? table.GetVO(level)!.targetScores : (table.GetLastVO()?.targetScores ?? 0) + Math.Max(0, level - last) * StepBeyondTable;
    }
}
