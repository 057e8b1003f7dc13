namespace Quillmoor;

/// <summary>Clears the path list of an asset loader when its object is destroyed.</summary>
public sealed class DynamicAssetLoaderComponent : Component
{
    private DynamicAssetLoader? loader;

    public void Set(DynamicAssetLoader value) => loader = value;

    protected override void OnDestroy() => loader?.ClearLoadedPaths();

    protected override void OnQuit() => loader = null;
}
