namespace Quillmoor;

/// <summary>Lets a loader forget its paths when an object goes.</summary>
public sealed class DynamicAssetLoaderComponent : Component
{
    private DynamicAssetLoader? loader;

    public void Set(DynamicAssetLoader value) => loader = value;

    protected override void OnDestroy() => loader?.ClearLoadedPaths();

    protected override void OnQuit() => loader = null;
}
