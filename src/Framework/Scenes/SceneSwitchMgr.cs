namespace Quillmoor;

/// <summary>Ends a change of scenes: it cleans up between the old scene and the new one's loading.</summary>
public sealed class SceneSwitchMgr : BaseMonoMgr<SceneSwitchMgr>
{
    public void SwitchInitialScene(Action<object?>? loaded, object? param) => StartRoutine(EnterFirst(loaded, param));

    public void SwitchScene(Action<object?>? loaded, object? param) => StartRoutine(Switch(loaded, param));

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
