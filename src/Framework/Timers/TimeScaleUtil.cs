namespace Quillmoor;

/// <summary>Reads and changes the speed of game time, and controls what ignores it.</summary>
public static class TimeScaleUtil
{
    public const float UnscaledPitch = 1;

    public static float GetTimeScale() => (float)GameRun.Current.Clock.TimeScale;

    public static void SetTimeScale(float scale)
    {
        GameRun.Current.Clock.TimeScale = scale;
        AppDispatcher.Instance.Dispatch(AppMsg.TimeScaleChanged, scale);
    }

    /// <summary>Returns the duration of this frame, in game time or in real time.</summary>
    public static float GetDeltaTime(bool unscaled) =>
        (float)(unscaled ? GameRun.Current.Clock.UnscaledDelta : GameRun.Current.Clock.Delta);

    public static MotionPlayer UseUnscaledTime(MotionPlayer animator)
    {
        animator.IsUnscaled = true;
        return animator;
    }

    /// <summary>Keeps the particles of an object moving while game time is stopped.</summary>
    public static void AddUnscaledParticles(SceneObject item)
    {
        foreach (var particles in item.GetAll<ParticleRenderer>())
            particles.IsUnscaled = true;
    }

    /// <summary>
    /// Returns a routine that plays a clip in real time and then runs the callback. If `unscaled` is false, the routine only starts the clip.
    /// </summary>
    public static IEnumerator PlayUnscaled(MotionPlayer animation, string clip, Action? complete, bool unscaled)
    {
        var (state, before) = (AnimatorUtil.Play(animation, clip), animation.IsUnscaled);
        if (!unscaled)
            yield break;
        animation.IsUnscaled = true;
        try
        {
            while (state is { IsPlaying: true })
                yield return WaitCache.EndOfFrame;
        }
        finally
        {
            animation.IsUnscaled = before;
        }
        yield return null;
        complete?.Invoke();
    }
}
