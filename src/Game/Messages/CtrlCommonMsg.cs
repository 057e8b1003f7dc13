namespace Quillmoor;

/// <summary>Keys inside the payload of <see cref="CtrlMsg.CommonChange"/>.</summary>
public static class CtrlCommonMsg
{
    public const string WatchVideo = "WatchVideo";
    public const string WatchInterstitial = "WatchInterstitial";
    public const string PPCardChange = "PPCardChange";
    public const string PassLevel = "PassLevel";
}
