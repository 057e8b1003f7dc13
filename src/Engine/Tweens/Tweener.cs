/*
 * Keeps tweens in one list, which Update advances by the clock's motion on each call. The factory
 * methods build a tween and pass it to Add, which marks it as running and appends it. Update stops
 * a tween by clearing IsRunning and drops stopped entries only after its loop, so that indices
 * stay valid meanwhile. KillAll empties the list at once, so both index loops check the count
 * again on each pass.
 */
namespace Quillmoor.Engine;

/// <summary>Creates and updates the tweens of a game. A tween starts in the frame after its creation.</summary>
public sealed class Tweener(GameRun run)
{
    private readonly List<Tween> tweens = [];

    public int Count => tweens.Count;

    public void Reserve(int count) => tweens.EnsureCapacity(count);

    /// <summary>Animates a value, starting with its current one.</summary>
    public Tween To(Func<float> get, Action<float> set, float end, double seconds)
    {
        // NaN means that the start is not read yet. The first step reads it, so changes made
        // between creation and that step count. From 2 to 10, part 0.25 sets 4.
        var start = float.NaN;
        return Add(new Tween(seconds, part =>
        {
            if (float.IsNaN(start))
                start = get();
            set(start + (end - start) * part);
        }));
    }

    public Tween To(Func<Vector2> get, Action<Vector2> set, Vector2 end, double seconds)
    {
        Vector2? start = null;
        return Add(new Tween(seconds, part => set(Vector2.Lerp(start ??= get(), end, part))));
    }

    public Tween To(Func<Vector3> get, Action<Vector3> set, Vector3 end, double seconds)
    {
        Vector3? start = null;
        return Add(new Tween(seconds, part => set(Vector3.Lerp(start ??= get(), end, part))));
    }

    /// <summary>Calls <paramref name="step"/> in each frame with the eased progress from 0 to 1.</summary>
    public Tween Run(double seconds, Action<float> step) => Add(new Tween(seconds, step));

    /// <summary>Returns a tween without a value, for a callback after a delay.</summary>
    public Tween Wait(double seconds) => Add(new Tween(seconds, null));

    public Tween MoveLocal(SceneObject item, Vector3 end, double seconds) =>
        To(() => item.LocalPosition, value => item.LocalPosition = value, end, seconds).For(item);

    public TweenSequence Sequence() => (TweenSequence)Add(new TweenSequence());

    /// <summary>Stops all tweens of an owner.</summary>
    public void Kill(object target, bool complete = false)
    {
        var count = tweens.Count;
        for (var i = 0; i < Math.Min(count, tweens.Count); i++)
        {
            if (tweens[i].Target == target)
                tweens[i].Kill(complete);
        }
    }

    public void KillAll()
    {
        foreach (var tween in tweens)
            tween.IsRunning = false;
        tweens.Clear();
    }

    internal void Update()
    {
        // Taken before the loop, so that tweens appended by a step normally wait for the next
        // call.
        var count = tweens.Count;
        for (var i = 0; i < Math.Min(count, tweens.Count); i++)
        {
            var tween = tweens[i];
            if (!tween.IsRunning || tween.InSequence)
                continue;
            // Stops before the step runs, so that nothing is written to a target that is gone.
            if (tween.Target is SceneObject { IsAlive: false } or UIObject { IsDisposed: true })
            {
                tween.IsRunning = false;
                continue;
            }
            try
            {
                tween.Advance(run.Clock.Motion(tween.IgnoresTimeScale));
            }
            catch (Exception e)
            {
                // Only the failing tween stops. The others still advance in this call.
                tween.IsRunning = false;
                run.Log.Exception(e, nameof(Tween));
            }
        }
        tweens.RemoveAll(static tween => !tween.IsRunning || tween.InSequence);
    }

    private Tween Add(Tween tween)
    {
        tween.IsRunning = true;
        tweens.Add(tween);
        return tween;
    }
}
