namespace Quillmoor;

/// <summary>
/// Destroys the objects and singletons of the old game. Keeps the launcher, the application object and singletons that survive a restart.
/// </summary>
internal static class RestartSweep
{
    private static readonly string[] Kept = [FrameRoots.Launcher, FrameRoots.EventSystem, FrameRoots.Application];

    public static void Run(GameRun run)
    {
        run.Tweens.KillAll();
        // The old game may have been paused or may have blocked input.
        run.Clock.TimeScale = 1;
        run.Input.Enabled = true;
        var frame = FrameRoots.Find(FrameRoots.Frame);
        foreach (var root in run.Scene.Roots.Where(root => root != frame).ToArray())
            root.DestroyNow();
        foreach (var child in frame?.Children.Where(static child => !Kept.Contains(child.Name)).ToArray() ?? [])
            child.DestroyNow();
        run.ForgetSingles(static single => single is IOutlivesRestart or Component);
    }
}
