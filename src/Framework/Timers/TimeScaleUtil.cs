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

    /// <summary>The length of this frame, in game time or in that of the player.</summary>
    public static float GetDeltaTime(bool unscaled) =>
        (float)(unscaled ? GameRun.Current.Clock.UnscaledDelta : GameRun.Current.Clock.Delta);

    public static MotionPlayer UseUnscaledTime(MotionPlayer animator)
    {
        animator.IsUnscaled = true;
        return animator;
    }

    /// <summary>Lets all particles of an object fly on while the game stands still.</summary>
    public static void AddUnscaledParticles(SceneObject item)
    {
        foreach (var particles in item.GetAll<ParticleRenderer>())
            particles.IsUnscaled = true;
    }

    /// <summary>Steps that play a clip while the game stands still, and then call. Without the flag they only start it.</summary>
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
