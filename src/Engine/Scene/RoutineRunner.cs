/*
 * Keeps the running routines and resumes those whose wait belongs to the current phase; finished
 * ones stay listed until the end of the frame.
 */
namespace Quillmoor.Engine;

public sealed class RoutineRunner(GameRun run)
{
    private readonly List<Routine> routines = [];

    public Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        if (!owner.IsAlive)
        {
            routine.Stop();
            return routine;
        }
        // Listed before the first step, so that StopAll finds it even from within that step.
        routines.Add(routine);
        routine.Advance(run);
        return routine;
    }

    public void StopAll(Component owner)
    {
        for (var i = 0; i < routines.Count; i++)
        {
            if (routines[i].Owner == owner)
                routines[i].Stop();
        }
    }

    public void Stop(IEnumerator steps) => routines.Find(routine => routine.Steps == steps && !routine.IsDone)?.Stop();

    internal void Resume(WaitPhase phase)
    {
        // Routines started during this pass have already run their first step and wait for the
        // next pass.
        var count = routines.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = routines[i];
            var due = (routine.Waiting as Wait)?.Phase ?? WaitPhase.Update;
            if (!routine.IsDone && due == phase)
                routine.Resume(run);
        }
        if (phase == WaitPhase.EndOfFrame)
            routines.RemoveAll(static routine => routine.IsDone);
    }
}
