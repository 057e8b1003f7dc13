namespace Quillmoor;

/// <summary>The current step of the tutorial, and the two positions between which its pointer moves.</summary>
public sealed class GuideData
{
    public int curCount;
    public Vector3 pos1, pos2;
}

public sealed class GuideBalance
{
    public bool guideFinish;
    public int guideCount;
}
