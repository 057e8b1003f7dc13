namespace Quillmoor;

/// <summary>Uses a motion player like an animator with states. Each state is a clip on track 0 and repeats as its template defines.</summary>
public static class AnimatorUtil
{
    /// <summary>Returns a hash that is the same in every run of the program.</summary>
    public static int NameToHash(string name) => name.Aggregate(17, static (hash, letter) => unchecked(hash * 31 + letter));

    public static MotionTrack? Play(MotionPlayer animator, int hash) =>
        animator.Clips.Keys.FirstOrDefault(name => NameToHash(name) == hash) is { } name ? Play(animator, name) : null;

    public static MotionTrack? Play(MotionPlayer animator, string name) =>
        animator.Play(name, animator.Clips.GetValueOrDefault(name)?.Times ?? 1);

    public static bool HasState(MotionPlayer animator, string name) => animator.Clips.ContainsKey(name);

    /// <summary>Applies the current state at once, not in the next frame.</summary>
    public static void UpdateNow(MotionPlayer animator) => animator.Apply();

    /// <summary>Returns the number of loops that the current state has played, including the fraction of the running one.</summary>
    public static float GetNormalizedTime(MotionPlayer animator) =>
        animator.Current() is { Seconds: > 0 } state ? (float)(state.Time / state.Seconds) : 0;

    public static float FrameToNormalized(int frame, int frames) => (float)frame / frames;

    public static float GetClipLength(MotionPlayer? animator, string name) =>
        (float)(animator?.Clips.GetValueOrDefault(name)?.Seconds ?? 0);

    /// <summary>Adds a callback at a time of the current state. Does nothing if another state is playing.</summary>
    public static void AddClipEvent(MotionPlayer animator, string name, double time, Action<float> call, float value)
    {
        if (animator.Current() is { } state && state.Name == name)
            state.CallAt(time, () => call(value));
    }

    /// <summary>Copies the clips of a player to another one and replaces some of them.</summary>
    public static void OverrideClips(MotionPlayer source, MotionPlayer target, params IEnumerable<UITransitionPlan> clips) =>
        target.Clips = CreateOverride(source.Clips, clips);

    /// <summary>Returns the clips, with those replaced that have the same name as one of `others`.</summary>
    public static IReadOnlyDictionary<string, UITransitionPlan> CreateOverride(
        IReadOnlyDictionary<string, UITransitionPlan> clips, params IEnumerable<UITransitionPlan> others)
    {
        var made = new Dictionary<string, UITransitionPlan>(clips);
        foreach (var other in others.Where(other => clips.ContainsKey(other.Name)))
            made[other.Name] = other;
        return made;
    }

    /// <summary>Adds a clip to the player and plays it.</summary>
    public static MotionTrack? PlayClip(MotionPlayer animator, UITransitionPlan clip)
    {
        animator.Clips = new Dictionary<string, UITransitionPlan>(animator.Clips) { [clip.Name] = clip };
        return Play(animator, clip.Name);
    }
}
