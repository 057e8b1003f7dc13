namespace Quillmoor;

/// <summary>Names of the ad placements.</summary>
public static class InterstitialPlacement
{
    public const string RewardVideo = "RewardVideo_fs_mediation";
    public const string Close = "Interstitial_fs_close";
    public const string Task = "Interstitial_fs_task";
    public const string GameOver = "gameover_fs_close";

    /// <summary>Shows an interstitial when a screen closes. The callback receives true if an ad was shown.</summary>
    public static void ShowOnClose(Action<bool>? callback) => ChannelMgr.Instance.ShowInterstitial(Close, callback);

    public static bool IsEnabled() => false;
}
