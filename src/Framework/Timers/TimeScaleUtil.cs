namespace Quillmoor;

/// <summary>The speed of game time. Every change is told to all.</summary>
public static class TimeScaleUtil
{
    /// <summary>The pitch of sounds that do not follow the time scale.</summary>
    public const float UnscaledPitch = 1;

    public static float GetTimeScale() => (float)GameRun.Current.Clock.TimeScale;

    public static void SetTimeScale(float scale)
    {
        GameRun.Current.Clock.TimeScale = scale;
        AppDispatcher.Instance.Dispatch(AppMsg.TimeScaleChanged, scale);
    }
}
