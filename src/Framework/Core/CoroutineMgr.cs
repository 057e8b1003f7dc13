namespace Quillmoor;

/// <summary>Hosts routines of classes that are no components.</summary>
public sealed class CoroutineMgr : BaseMonoMgr<CoroutineMgr>
{
    public void StopRoutine(IEnumerator steps) => Run.Scene.Routines.Stop(steps);

    public void StopAllRoutine() => StopAllRoutines();

    /// <summary>Calls after some frames; without any, at once.</summary>
    public void WaitForFrames(int frames, Action func) => StartRoutine(WaitFrames(frames, func));

    /// <summary>Steps that wait until the test is true and then call. They are not started yet.</summary>
    public static IEnumerator StartJobUntil(Func<bool> test, Action? action)
    {
        yield return new WaitUntil(test);
        action?.Invoke();
    }

    public static IEnumerator StartJobUntil<T>(Func<bool> test, Action<T>? action, T value) =>
        StartJobUntil(test, () => action?.Invoke(value));

    /// <summary>Steps that wait while the test is true and then call. They are not started yet.</summary>
    public static IEnumerator StartJobWhile(Func<bool> test, Action? action) => StartJobUntil(() => !test(), action);

    public static IEnumerator StartJobWhile<T>(Func<bool> test, Action<T>? action, T value) => StartJobUntil(() => !test(), action, value);

    private static IEnumerator WaitFrames(int frames, Action func)
    {
        for (var i = 0; i < frames; i++)
            yield return null;
        func();
    }
}
