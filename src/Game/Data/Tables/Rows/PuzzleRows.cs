namespace Quillmoor;

/// <summary>What the k-th block of a removed group scores.</summary>
public sealed class EliminateScoreVO : BaseVO
{
    public int blocks, score;
}

/// <summary>The score of the whole run that ends a level; the id is the level.</summary>
public sealed class TargetScoresVO : BaseVO
{
    public int targetScores;
}

/// <summary>The bonus at the end of a level: the first row for an empty board, one row further for each block left.</summary>
public sealed class RewardScoresVO : BaseVO
{
    public int rewardScores;
}

/// <summary>How a board is grown; the id is the difficulty.</summary>
public sealed class LevelGenerateVO : BaseVO
{
    public int[] countArr = [], weightArr = [];
    public int minBlockSize, maxBlockSize;
    public float largeSizeChance;
}

public sealed class LevelExpVO : BaseVO
{
    public int exp1, coin1, exp2, coin2;
}

public sealed class NewSignsVO : BaseVO
{
    public int reward, rewardType, interstitial, video;
}

/// <summary>Settings of the board, the tools and the gold blocks.</summary>
public sealed class QMAppCommonVO : StaticVO;
