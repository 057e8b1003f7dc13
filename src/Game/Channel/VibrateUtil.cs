/*
 * Gates vibration requests by the player's setting, which a Switch object holds for the current
 * run. Timed vibration goes to the channel, while the haptic kinds pass through Ask to the host.
 * SetOpenVibration changes the Switch and the stored preference together.
 */
namespace Quillmoor;

/// <summary>Vibrates the device, unless the player has switched vibration off.</summary>
public static class VibrateUtil
{
    public static bool IsOpenVibration => GameRun.Current.Single<Switch>().IsOn;

    /// <summary>True if the device can vibrate.</summary>
    public static bool CanVibrate => GameRun.Current.Host.CanVibrate;

    public static void SetOpenVibration(bool on)
    {
        GameRun.Current.Single<Switch>().IsOn = on;
        // Stored as well, because a new Switch takes its first value from the preferences.
        PrefsUtil.WriteBool(PrefsKeyConst.Common_isOpenVibration, on);
    }

    public static void Vibrate(long milliseconds, int amplitude)
    {
        // A zero duration or amplitude is dropped before the channel is asked.
        if (milliseconds != 0 && amplitude != 0 && IsOpenVibration)
            Channel.Current.Vibrate(milliseconds, amplitude);
    }

    public static void CancelVibrate()
    {
        if (IsOpenVibration)
            Channel.Current.VibrateCancel();
    }

    /// <summary>
    /// Null asks the host for a vibration without a haptic kind, which differs from passing
    /// HapticType.None.
    /// </summary>
    public static void DefaultVibrate() => Ask(null);

    public static void HandheldVibrate() => Ask(null);

    public static void Haptic(HapticType type) => Ask(type);

    public static void HapticSelection() => Haptic(HapticType.Selection);

    public static void HapticSuccess() => Haptic(HapticType.Success);

    public static void HapticWarning() => Haptic(HapticType.Warning);

    public static void HapticFailure() => Haptic(HapticType.Failure);

    public static void HapticLightImpact() => Haptic(HapticType.LightImpact);

    public static void HapticMediumImpact() => Haptic(HapticType.MediumImpact);

    public static void HapticHeavyImpact() => Haptic(HapticType.HeavyImpact);

    public static void HapticNone() => Haptic(HapticType.None);

    private static void Ask(HapticType? kind)
    {
        if (IsOpenVibration)
            GameRun.Current.Host.Vibrate(kind);
    }

    private sealed class Switch
    {
        /// <summary>
        /// Read once, when the object is created; a player who has never chosen gets vibration on.
        /// </summary>
        public bool IsOn { get; set; } = PrefsUtil.ReadBool(PrefsKeyConst.Common_isOpenVibration, true);
    }
}
