namespace Quillmoor.Engine;

/// <summary>A clip that is playing, queued or finished.</summary>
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

    /// <summary>Duration of one loop. Infinite if a tween of the clip repeats forever.</summary>
    public double Seconds { get; }

    /// <summary>Seconds since the start, over all loops. Setting it skips the callbacks in between.</summary>
    public double Time { get => time; set => (time, called) = (value, value); }

    /// <summary>Playback speed. 2 is twice as fast, 0 pauses the clip.</summary>
    public double TimeScale { get; set; } = 1;

    public bool IsPlaying => IsCurrent && time < End;

    internal bool IsCurrent { get; set; }

    /// <summary>The time at which the last loop ends.</summary>
    internal double End { get; private set; }

    /// <summary>Duration of the cross-fade from the previous pose.</summary>
    internal double Fade { get; init; }

    internal MotionTrack? Next { get; private set; }

    /// <summary>Delay after the end of the previous clip.</summary>
    internal double Delay { get; set; }

    internal bool IsMoving => IsPlaying || Next != null || time < Fade;

    /// <summary>Adds a callback for a time within each loop.</summary>
    public void CallAt(double time, Action call) => marks.Insert(marks.FindLastIndex(mark => mark.At <= time) + 1, (time, call));

    /// <summary>Queues another clip. A clip that repeats forever then ends with its current loop.</summary>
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
        // This track may have ended earlier, because other tracks kept the player running.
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

    /// <summary>Adds the current values to the next pose of the animated objects.</summary>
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
