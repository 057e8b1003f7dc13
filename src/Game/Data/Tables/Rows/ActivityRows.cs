namespace Quillmoor;

public sealed class ActivitySignVO : BaseVO
{
    public int ppQuota, continuousLandedDay;
}

/// <summary>Settings of the activities and of the tutorial.</summary>
public sealed class CommonActivityVO : StaticVO
{
    public string staticType = "";
}

/// <summary>Settings of single functions.</summary>
public sealed class CommonFuncVO : StaticVO
{
    public string staticType = "";
}

[Table(VOIdentifyType.Local)]
public sealed class EmailVO : BaseVO
{
    public string email = "";
}

/// <summary>A step of the tutorial, with the steps that must be done before it and the steps that are marked as done with it.</summary>
public sealed class GuidanceVO : BaseVO
{
    public string tipinfo = "";
    public int[]? condition, isArchive;
}

public sealed class HumanVO : BaseVO
{
    public int demandNumber;
}

public sealed class ScratchCondVO : BaseVO
{
    public float ppCardValue;
    public int[] GoldCash = [];
    public float[] Probability = [];
    public int[] PpShow = [], AmazonShow = [];
    public int winValue;
    public int[] checkValue = [];
}

public sealed class ScratchVO : BaseVO;
