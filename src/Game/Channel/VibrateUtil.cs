namespace Quillmoor;

public enum HapticType
{
    Selection = 0,
    Success = 1,
    Warning = 2,
    Failure = 3,
    LightImpact = 4,
    MediumImpact = 5,
    HeavyImpact = 6,
    None = 7,
}

/// <summary>The player's switch before every vibration. A desktop has nothing that vibrates, so its requests end here.</summary>
public static class VibrateUtil
{
    public static bool IsOpenVibration => GameRun.Current.Single<Switch>().IsOn;

    public static void SetOpenVibration(bool on)
    {
        GameRun.Current.Single<Switch>().IsOn = on;
        PrefsUtil.WriteBool(PrefsKeyConst.Common_isOpenVibration, on);
    }

    public static void Vibrate(long milliseconds, int amplitude)
    {
        if (milliseconds != 0 && amplitude != 0 && IsOpenVibration)
            Channel.Current.Vibrate(milliseconds, amplitude);
    }

    public static void CancelVibrate()
    {
        if (IsOpenVibration)
            Channel.Current.VibrateCancel();
    }

    public static void DefaultVibrate() { }

    public static void HandheldVibrate() { }

    public static void Haptic(HapticType type) { }

    private sealed class Switch
    {
        public bool IsOn { get; set; } = PrefsUtil.ReadBool(PrefsKeyConst.Common_isOpenVibration, true);
    }
}
