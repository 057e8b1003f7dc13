namespace Quillmoor;

/// <summary>Ends a change of scenes: it cleans up between the old scene and the new one's loading.</summary>
public sealed class SceneSwitchMgr : BaseMonoMgr<SceneSwitchMgr>
{
    public void SwitchInitialScene(Action loaded) => StartRoutine(EnterFirst(loaded));

    public void SwitchScene(Action loaded) => StartRoutine(Switch(loaded));

    private static IEnumerator EnterFirst(Action loaded)
    {
        yield return null;
        loaded();
    }

    private static IEnumerator Switch(Action loaded)
    {
        yield return WaitCache.Delay100ms;
        ResMgr.Instance.ClearDynamicCache();
        ResMgr.UnloadUnusedAssets();
        loaded();
    }
}
