/*
 * Decides which optional features are on. Each property hands its built-in default to Get, which
 * asks the options of the current run for an override under the property's own name. Nothing is
 * stored here, so each read asks again.
 */
using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>Features of this build. "--set name=true" switches one on, "--set name=false" switches it off.</summary>
public static class FeatureSwitch
{
    public static bool isOpenActivity => Get(true);

    public static bool isOpenBasicInfo => Get(false);

    public static bool isOpenBroadcast => Get(true);

    public static bool isOpenCheckIn => Get(false);

    public static bool isOpenCommonCongratulation => Get(false);

    public static bool isOpenInvite => Get(false);

    public static bool isOpenLoading => Get(true);

    public static bool isOpenRaffle => Get(true);

    public static bool isOpenGameLoading => Get(true);

    public static bool isOpenLogin => Get(true);

    public static bool isOpenReconnect => Get(true);

    public static bool isOpenUpdate => Get(true);

    public static bool isOpenWaterMask => Get(true);

    public static bool isOpenFeedBack => Get(true);

    public static bool isOpenRateUs => Get(true);

    public static bool isOpenRedeem => Get(false);

    public static bool isOpenRewardTransition => Get(true);

    public static bool isOpenTaskAchievement => Get(true);

    public static bool isOpenTips => Get(true);

    public static bool isOpenWakeUp => Get(true);

    public static bool isOpenPayPalTrial => Get(false);

    public static bool isOpenGPCard => Get(false);

    public static bool isOpenPPRedeem => Get(false);

    /// <summary>
    /// The compiler fills in the name of the calling property: isOpenRaffle asks for
    /// Flag("isOpenRaffle", true). Renaming a property therefore also renames its option, and an
    /// override under the old name no longer reaches it.
    /// </summary>
    private static bool Get(bool shipped, [CallerMemberName] string name = "") =>
        GameRun.Current.Options.Flag(name, shipped);
}
