namespace Quillmoor;

/// <summary>Runs routines for classes that are not components.</summary>
public sealed class CoroutineMgr : BaseMonoMgr<CoroutineMgr>
{
    public void StopRoutine(IEnumerator steps) => Run.Scene.Routines.Stop(steps);

    public void StopAllRoutine() => StopAllRoutines();

    /// <summary>Runs a callback after a number of frames. With 0 frames it runs at once.</summary>
    public void WaitForFrames(int frames, Action func) => StartRoutine(WaitFrames(frames, func));

    /// <summary>Returns a routine that waits until the test is true and then runs the action. The caller must start it.</summary>
    public static IEnumerator StartJobUntil(Func<bool> test, Action? action)
    {
        yield return new WaitUntil(test);
        action?.Invoke();
    }

    public static IEnumerator StartJobUntil<T>(Func<bool> test, Action<T>? action, T value) =>
        StartJobUntil(test, () => action?.Invoke(value));

    /// <summary>Returns a routine that waits while the test is true and then runs the action. The caller must start it.</summary>
    public static IEnumerator StartJobWhile(Func<bool> test, Action? action) => StartJobUntil(() => !test(), action);

    public static IEnumerator StartJobWhile<T>(Func<bool> test, Action<T>? action, T value) => StartJobUntil(() => !test(), action, value);

    private static IEnumerator WaitFrames(int frames, Action func)
    {
        for (var i = 0; i < frames; i++)
            yield return null;
        func();
    }
}
