namespace Quillmoor;

/// <summary>The measures and times of the board.</summary>
public static partial class GameSettingConst
{
    public const int LevelSize = LevelData.Size;
    public const float BlockUnitSize = 0.715f;
    public const int TotalBlockCount = LevelSize * LevelSize;
    public const int EliminateRoutineId = 100;

    /// <summary>No region grows by more steps.</summary>
    public const int MaxWalkStep = 100;

    public const int BlockStartAniOffset = 10;
    public const int BlockStartAniSpeed = 15;
    public const double BlockEliminateGap = 0.07;

    /// <summary>How far numbers and gold swing back before they fly.</summary>
    public const float ScoreFlySpeed = 1.2f;
    public const float GoldFlySpeed = 1.2f;

    /// <summary>A button that gives something up comes that much later than the screen.</summary>
    public const double BtnDuration = 1.5;

    public const double ScoreAniDuration = 2;
    public const double StageClearAniDuration = 2.3;
    public const double PassRewardMoveDuration = 0.2;
    public const double PassRewardFadeDuration = 0.1;
    public const int PassRewardFadeTimes = 3;

    /// <summary>Between the edge of the screen and what a tool shows beside its block.</summary>
    public const float ToolMargin = 12;

    /// <summary>The difficulties of a run's first five levels.</summary>
    public static readonly int[] NewDiffConfig = [1, 2, 3, 3, 4];

    /// <summary>The difficulties after them, over and over, and after a revival.</summary>
    public static readonly int[] NormalDiffConfig = [2, 4, 5, 3, 4];
}
