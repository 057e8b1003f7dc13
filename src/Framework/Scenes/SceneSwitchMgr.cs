namespace Quillmoor;

/// <summary>
/// Completes a change of scenes: frees the assets of the old scene and calls back when the new one can load. A new change cancels an unfinished one.
/// </summary>
public sealed class SceneSwitchMgr : BaseMonoMgr<SceneSwitchMgr>
{
    private Routine? change;

    public void SwitchInitialScene(Action<object?>? loaded, object? param) => Begin(EnterFirst(loaded, param));

    public void SwitchScene(Action<object?>? loaded, object? param) => Begin(Switch(loaded, param));

    private void Begin(IEnumerator steps)
    {
        change?.Stop();
        change = StartRoutine(steps);
    }

    private static IEnumerator EnterFirst(Action<object?>? loaded, object? param)
    {
        yield return null;
        loaded?.Invoke(param);
    }

    private static IEnumerator Switch(Action<object?>? loaded, object? param)
    {
        yield return WaitCache.Delay100ms;
        ResMgr.Instance.ClearDynamicCache();
        ResMgr.UnloadUnusedAssets();
        loaded?.Invoke(param);
    }
}
