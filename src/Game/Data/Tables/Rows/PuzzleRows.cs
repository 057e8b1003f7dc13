namespace Quillmoor;

/// <summary>Score of one block of a removed group. The id is the position of the block in the group.</summary>
public sealed class EliminateScoreVO : BaseVO
{
    public int blocks, score;
}

/// <summary>Target score of a level, counted over the whole run. The id is the level.</summary>
public sealed class TargetScoresVO : BaseVO
{
    public int targetScores;
}

/// <summary>Bonus at the end of a level. The first row is for an empty board, the next one for one remaining block, and so on.</summary>
public sealed class RewardScoresVO : BaseVO
{
    public int rewardScores;
}

/// <summary>Rules for generating a board. The id is the difficulty.</summary>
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
