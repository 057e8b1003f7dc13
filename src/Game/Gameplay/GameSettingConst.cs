namespace Quillmoor;

/// <summary>Sizes and times of the board.</summary>
public static partial class GameSettingConst
{
    public const int LevelSize = LevelData.Size;
    public const float BlockUnitSize = 0.715f;
    public const int TotalBlockCount = LevelSize * LevelSize;
    public const int EliminateRoutineId = 100;

    /// <summary>Maximum number of steps by which a region grows.</summary>
    public const int MaxWalkStep = 100;

    public const int BlockStartAniOffset = 10;
    public const int BlockStartAniSpeed = 15;
    public const double BlockEliminateGap = 0.07;

    /// <summary>Overshoot of the easing: how far numbers and gold swing back before they fly.</summary>
    public const float ScoreFlySpeed = 1.2f;
    public const float GoldFlySpeed = 1.2f;

    /// <summary>Seconds until a popup shows the button that declines its offer.</summary>
    public const double BtnDuration = 1.5;

    public const double ScoreAniDuration = 2;
    public const double StageClearAniDuration = 2.3;
    public const double PassRewardMoveDuration = 0.2;
    public const double PassRewardFadeDuration = 0.1;
    public const int PassRewardFadeTimes = 3;

    /// <summary>Distance between the edge of the screen and the panel of a tool.</summary>
    public const float ToolMargin = 12;

    /// <summary>Difficulties of the first five levels of a run.</summary>
    public static readonly int[] NewDiffConfig = [1, 2, 3, 3, 4];

    /// <summary>Difficulties of all later levels, repeated in this order. A revival starts with the first one.</summary>
    public static readonly int[] NormalDiffConfig = [2, 4, 5, 3, 4];
}
