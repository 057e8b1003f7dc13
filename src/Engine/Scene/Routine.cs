/*
 * Runs an iterator step by step and keeps the iterators that it yields above it on a stack.
 * Advance runs the top one until it yields something that is not over yet; Resume checks that wait
 * and calls Advance again. However the routine ends, IsDone becomes true, and as an IPending it
 * can itself be waited for by another routine.
 */
namespace Quillmoor.Engine;

/// <summary>An operation that a routine can wait for, such as a download.</summary>
public interface IPending
{
    bool IsDone { get; }
}

/// <summary>Steps that are spread over several frames.</summary>
public sealed class Routine : IPending
{
    private readonly Stack<IEnumerator> steps = new();
    private bool inStep;

    internal Routine(Component owner, IEnumerator first)
    {
        Owner = owner;
        Steps = first;
        steps.Push(first);
    }

    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    internal IEnumerator Steps { get; }

    internal object? Waiting { get; private set; }

    internal WaitStart Since { get; private set; }

    /// <summary>Stops the routine. A step that stops its own routine continues until it waits.</summary>
    public void Stop()
    {
        IsDone = true;
        // A running iterator cannot be disposed, so during a step only IsDone is set, and Advance
        // calls Stop again once the step returns.
        while (!inStep && steps.TryPop(out var level))
            End(level);
    }

    /// <summary>Runs steps until one has to wait.</summary>
    internal void Advance(GameRun run) => Advance(run, Now(run));

    private void Advance(GameRun run, WaitStart from)
    {
        try
        {
            while (!IsDone)
            {
                var level = steps.Peek();
                inStep = true;
                var goesOn = level.MoveNext();
                inStep = false;
                if (IsDone)
                {
                    Stop();
                    return;
                }
                if (!goesOn)
                {
                    steps.Pop();
                    IsDone = steps.Count == 0;
                    continue;
                }
                Waiting = level.Current;
                Since = from;
                // A yielded iterator starts in the same frame, and a pending operation that is
                // already done does not cost a frame either.
                if (Waiting is IEnumerator inner)
                    steps.Push(inner);
                else if (!(Waiting is IPending { IsDone: true } || (Waiting is Wait { TestsAtOnce: true } wait && wait.IsOver(run, Since))))
                    return;
            }
        }
        catch (Exception e)
        {
            // A step that threw has not reset this, and Stop disposes nothing while it is true.
            inStep = false;
            run.Log.Exception(e, Owner.GetType().Name);
            Stop();
        }
    }

    /// <summary>Continues if the current wait is over. Stops the routine if the condition throws.</summary>
    internal void Resume(GameRun run)
    {
        var isOver = false;
        try
        {
            // A yielded null or other plain value ends in a later frame: yielded in frame 7, it
            // resumes in frame 8 at the earliest.
            isOver = Waiting switch
            {
                Wait wait => wait.IsOver(run, Since),
                IPending pending => pending.IsDone,
                _ => run.Clock.Frame > Since.Frame,
            };
        }
        catch (Exception e)
        {
            run.Log.Exception(e, Owner.GetType().Name);
            Stop();
        }
        if (isOver)
            Advance(run, Waiting is Wait ended ? ended.EndOf(Since, Now(run)) : Now(run));
    }

    private static WaitStart Now(GameRun run) => new(run.Clock.Time, run.Clock.UnscaledTime, run.Clock.Frame);

    /// <summary>
    /// Disposing runs the finally blocks that the iterator still has open.
    /// </summary>
    private void End(IEnumerator level) => Owner.Run.Guard(() => (level as IDisposable)?.Dispose(), Owner.GetType().Name);
}
