namespace Quillmoor.Engine;

/// <summary>Plays the clips of a template on the named objects below its own. Higher tracks are laid over lower ones.</summary>
public sealed class MotionPlayer : Component
{
    private static readonly UITransitionPlan Pause = new("", []);
    private readonly List<MotionBone> bones = [];
    private readonly List<MotionTrack?> tracks = [];

    /// <summary>Raised when a clip begins, also when it was queued.</summary>
    public event Action<MotionTrack>? Began;

    /// <summary>Raised with the name of each label that a clip comes to.</summary>
    public event Action<MotionTrack, string>? Passed;

    public IReadOnlyDictionary<string, UITransitionPlan> Clips { get; set; } = new Dictionary<string, UITransitionPlan>();

    public double TimeScale { get; set; } = 1;

    /// <summary>Goes on while the game's time stands still.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>The clip of a track, also one that has ended and whose last pose is seen.</summary>
    public MotionTrack? Current(int track = 0) => track < tracks.Count ? tracks[track] : null;

    /// <summary>Plays a clip some times, below 0 without end. With a fade it grows out of the pose that is seen.</summary>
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

    /// <summary>Plays a clip some seconds after all others of its track have ended; one without end ends with its present turn.</summary>
    public MotionTrack? Queue(string name, int times = -1, int track = 0, double delay = 0)
    {
        if (Make(name, times, fade: 0, delay) is not { } made)
            return null;
        if (Current(track) == null)
            Begin(new MotionTrack(Pause, 1, []), track);
        Current(track)!.Append(made);
        return made;
    }

    /// <summary>Ends the clips of a track, below 0 of all tracks. The pose stays as it is.</summary>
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

    /// <summary>Shows everything as it was designed, until a clip moves it again.</summary>
    public void ResetPose() => bones.ForEach(static bone => bone.Reset());

    /// <summary>Goes on by some seconds and shows the pose at once.</summary>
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

    protected internal override void OnWake() => Take(Object, null);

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

    private void Take(SceneObject item, MotionBone? parent)
    {
        var bone = new MotionBone(item, parent);
        bones.Add(bone);
        foreach (var child in item.Children)
            Take(child, bone);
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

    /// <summary>Moves a track on; the clips that wait in it begin where the time of those before them ends.</summary>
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
