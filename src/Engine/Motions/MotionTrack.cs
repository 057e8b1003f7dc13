namespace Quillmoor.Engine;

/// <summary>One clip that a player plays or has played.</summary>
public sealed class MotionTrack
{
    private const double Slack = 1e-9;
    private readonly (UIStep Step, MotionBone Bone)[] steps;
    private readonly List<(double At, Action Call)> marks = [];
    private double time;
    private double called = -1;

    internal MotionTrack(UITransitionPlan clip, int times, IEnumerable<(UIStep Step, MotionBone Bone)> steps)
    {
        (Name, Seconds) = (clip.Name, clip.Seconds);
        this.steps = [.. steps.OrderBy(static step => step.Step.At)];
        End = Seconds == 0 ? 0 : times < 0 ? double.PositiveInfinity : Seconds * times;
    }

    public string Name { get; }

    /// <summary>The length of one turn; endless when one of its tweens is.</summary>
    public double Seconds { get; }

    /// <summary>Seconds since its start, over all turns. Moments that are skipped by setting it are not told.</summary>
    public double Time { get => time; set => (time, called) = (value, value); }

    /// <summary>At 0 it is frozen where it stands.</summary>
    public double TimeScale { get; set; } = 1;

    /// <summary>False once all turns are over, or another clip has taken its place.</summary>
    public bool IsPlaying => IsCurrent && time < End;

    internal bool IsCurrent { get; set; }

    /// <summary>The moment at which its last turn is over.</summary>
    internal double End { get; private set; }

    /// <summary>How long it takes to grow out of the pose before it.</summary>
    internal double Fade { get; init; }

    internal MotionTrack? Next { get; private set; }

    /// <summary>Seconds between the end of the clip before it and its own start.</summary>
    internal double Delay { get; set; }

    internal bool IsMoving => IsPlaying || Next != null || time < Fade;

    /// <summary>Calls whenever the clip comes to a moment of its turn.</summary>
    public void CallAt(double time, Action call) => marks.Insert(marks.FindLastIndex(mark => mark.At <= time) + 1, (time, call));

    /// <summary>Lets another clip follow; one without end ends with its present turn.</summary>
    internal void Append(MotionTrack next)
    {
        if (Next != null)
        {
            Next.Append(next);
            return;
        }
        Next = next;
        if (double.IsInfinity(End))
            End = double.IsInfinity(Seconds) ? time : (Math.Floor(time / Seconds) + 1) * Seconds;
        // Its own time may have gone on after its end, for the other tracks.
        next.Delay += Math.Max(0, time - End);
    }

    internal void Advance(double seconds, GameRun run)
    {
        time += seconds * TimeScale;
        var (after, until) = (called, Math.Min(time, End) + Slack);
        called = until;
        if (marks.Count == 0)
            return;
        var turns = Seconds > 0 && double.IsFinite(Seconds) ? Math.Floor(Math.Max(0, after) / Seconds) : 0;
        var start = turns == 0 ? 0 : turns * Seconds;
        do
        {
            for (var i = 0; i < marks.Count && IsCurrent; i++)
            {
                if (start + marks[i].At > after && start + marks[i].At <= until)
                    run.Guard(marks[i].Call, Name);
            }
            start += Seconds;
        }
        while (Seconds > 0 && start <= until && start < End - Slack);
    }

    /// <summary>Lays the values of this moment on the bones.</summary>
    internal void Lay()
    {
        var now = time >= End && double.IsFinite(Seconds) ? Seconds : Seconds > 0 && double.IsFinite(Seconds) ? time % Seconds : time;
        foreach (var (step, bone) in steps)
        {
            if (now >= step.At - Slack)
                bone.Lay(step, now - step.At);
        }
    }
}
