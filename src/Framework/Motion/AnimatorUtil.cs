namespace Quillmoor;

/// <summary>A player as a set of states: each is a clip on the lowest track and repeats as its template says.</summary>
public static class AnimatorUtil
{
    /// <summary>The same number for a name in every run of the program.</summary>
    public static int NameToHash(string name) => name.Aggregate(17, static (hash, letter) => unchecked(hash * 31 + letter));

    public static MotionTrack? Play(MotionPlayer animator, int hash) =>
        animator.Clips.Keys.FirstOrDefault(name => NameToHash(name) == hash) is { } name ? Play(animator, name) : null;

    public static MotionTrack? Play(MotionPlayer animator, string name) =>
        animator.Play(name, animator.Clips.GetValueOrDefault(name)?.Times ?? 1);

    public static bool HasState(MotionPlayer animator, string name) => animator.Clips.ContainsKey(name);

    /// <summary>Shows the state that was set last at once.</summary>
    public static void UpdateNow(MotionPlayer animator) => animator.Apply();

    /// <summary>Turns of the present state, the running one as a part.</summary>
    public static float GetNormalizedTime(MotionPlayer animator) =>
        animator.Current() is { Seconds: > 0 } state ? (float)(state.Time / state.Seconds) : 0;

    public static float FrameToNormalized(int frame, int frames) => (float)frame / frames;

    public static float GetClipLength(MotionPlayer? animator, string name) =>
        (float)(animator?.Clips.GetValueOrDefault(name)?.Seconds ?? 0);

    /// <summary>Calls with a number whenever the present state comes to a moment; another state hears nothing of it.</summary>
    public static void AddClipEvent(MotionPlayer animator, string name, double time, Action<float> call, float value)
    {
        if (animator.Current() is { } state && state.Name == name)
            state.CallAt(time, () => call(value));
    }

    /// <summary>Gives a player the clips of another one, with some replaced.</summary>
    public static void OverrideClips(MotionPlayer source, MotionPlayer target, params IEnumerable<UITransitionPlan> clips) =>
        target.Clips = CreateOverride(source.Clips, clips);

    /// <summary>The same clips, but for those of which there is another one of the same name.</summary>
    public static IReadOnlyDictionary<string, UITransitionPlan> CreateOverride(
        IReadOnlyDictionary<string, UITransitionPlan> clips, params IEnumerable<UITransitionPlan> others)
    {
        var made = new Dictionary<string, UITransitionPlan>(clips);
        foreach (var other in others.Where(other => clips.ContainsKey(other.Name)))
            made[other.Name] = other;
        return made;
    }

    /// <summary>Plays a clip that the player need not know.</summary>
    public static MotionTrack? PlayClip(MotionPlayer animator, UITransitionPlan clip)
    {
        animator.Clips = new Dictionary<string, UITransitionPlan>(animator.Clips) { [clip.Name] = clip };
        return Play(animator, clip.Name);
    }
}
