namespace Quillmoor;

/// <summary>How far the tutorial is, and between which places its pointer moves.</summary>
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
