namespace Quillmoor.Engine;

/// <summary>Plays the animation clips of a template on its object and the named descendants. Higher tracks override lower ones.</summary>
public sealed class MotionPlayer : Component
{
    private static readonly UITransitionPlan Pause = new("", []);
    private readonly List<MotionBone> bones = [];
    private readonly List<MotionTrack?> tracks = [];

    /// <summary>Raised when a clip starts.</summary>
    public event Action<MotionTrack>? Began;

    /// <summary>Raised when a clip reaches a label, with the label's name.</summary>
    public event Action<MotionTrack, string>? Passed;

    public IReadOnlyDictionary<string, UITransitionPlan> Clips { get; set; } = new Dictionary<string, UITransitionPlan>();

    public double TimeScale { get; set; } = 1;

    /// <summary>True if clips continue while the game is paused.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>Returns the current clip of a track, or the last one if it has ended.</summary>
    public MotionTrack? Current(int track = 0) => track < tracks.Count ? tracks[track] : null;

    /// <summary>
    /// Plays a clip several times, or forever if <paramref name="times"/> is negative. With a fade it starts smoothly from the current pose.
    /// </summary>
    public MotionTrack? Play(string name, int times = -1, int track = 0, double fade = 0)
    {
        if (Make(name, times, fade, delay: 0) is not { } made)
            return null;
        if (fade > 0)
            bones.ForEach(static bone => bone.Keep());
        Begin(made, track);
        Apply();
        return made;
    }

    /// <summary>Plays a clip after all others of its track, with a delay. A clip that repeats forever then ends with its current loop.</summary>
    public MotionTrack? Queue(string name, int times = -1, int track = 0, double delay = 0)
    {
        if (Make(name, times, fade: 0, delay) is not { } made)
            return null;
        if (Current(track) == null)
            Begin(new MotionTrack(Pause, 1, []), track);
        Current(track)!.Append(made);
        return made;
    }

    /// <summary>Stops the clips of a track, or of all tracks if it is negative. The pose remains.</summary>
    public void Clear(int track = 0)
    {
        for (var i = 0; i < tracks.Count; i++)
        {
            if (track >= 0 && track != i)
                continue;
            tracks[i]?.IsCurrent = false;
            tracks[i] = null;
        }
    }

    /// <summary>Shows the original pose until a clip changes it again.</summary>
    public void ResetPose() => bones.ForEach(static bone => bone.Reset());

    /// <summary>Advances the clips and applies the pose at once.</summary>
    public void Apply(double seconds = 0)
    {
        for (var i = 0; i < tracks.Count; i++)
            Advance(i, seconds * TimeScale);
        foreach (var bone in bones)
            bone.Begin();
        var part = 1.0;
        foreach (var track in tracks)
        {
            track?.Lay();
            if (track?.Time < track?.Fade)
                part = Math.Min(part, track.Time / track.Fade);
        }
        foreach (var bone in bones)
            bone.Show((float)part);
    }

    protected internal override void OnWake() => AddBones(Object, null);

    protected internal override void OnEnable()
    {
        foreach (var (track, clip) in Clips.Values.Where(static clip => clip.IsAuto).Index())
            Play(clip.Name, clip.Times, track);
    }

    protected internal override void OnUpdate()
    {
        foreach (var track in tracks)
        {
            if (track is not { IsMoving: true })
                continue;
            Apply(Run.Clock.Motion(IsUnscaled));
            return;
        }
    }

    private void AddBones(SceneObject item, MotionBone? parent)
    {
        var bone = new MotionBone(item, parent);
        bones.Add(bone);
        foreach (var child in item.Children)
            AddBones(child, bone);
    }

    private MotionTrack? Make(string name, int times, double fade, double delay)
    {
        if (!Clips.TryGetValue(name, out var clip))
        {
            Run.Log.Warning($"[Motion]'{Object.Name}' has no clip '{name}'");
            return null;
        }
        var steps = clip.Steps.Select(step => (Step: step, Bone: bones.Find(bone => bone.IsNamed(step.Of))!))
            .Where(static step => step.Bone != null).ToArray();
        var made = new MotionTrack(clip, times, steps) { Fade = fade, Delay = delay };
        foreach (var (step, bone) in steps)
        {
            if (step.Kind == UIStepKind.Sound)
                made.CallAt(step.At, () => Run.UI.PlaySound(step.Text));
            else if (step.Kind == UIStepKind.Transition)
                made.CallAt(step.At, () => bone.Player?.Play(step.Text, times: 1));
            if (step.Label.Length > 0)
                made.CallAt(step.End, () => Passed?.Invoke(made, step.Label));
        }
        return made;
    }

    private void Begin(MotionTrack made, int track)
    {
        while (tracks.Count <= track)
            tracks.Add(null);
        tracks[track]?.IsCurrent = false;
        tracks[track] = made;
        made.IsCurrent = true;
        if (made.Name.Length > 0)
            Run.Guard(() => Began?.Invoke(made), Object);
    }

    /// <summary>Advances a track. A queued clip starts at the exact end of the one before it.</summary>
    private void Advance(int index, double seconds)
    {
        tracks[index]?.Advance(seconds, Run);
        while (tracks[index] is { Next: { } next } track && track.Time - track.End >= next.Delay)
        {
            Begin(next, index);
            if (tracks[index] == next)
                next.Advance(track.Time - track.End - next.Delay, Run);
        }
    }
}
