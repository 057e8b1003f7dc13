namespace Quillmoor;

/// <summary>Shows something of the game without being a screen; what it loads goes with it.</summary>
public abstract class BaseAssetView : MessageUser
{
    private DynamicAssetLoader? assetLoader;

    protected DynamicAssetLoader AssetLoader => assetLoader ??= new DynamicAssetLoader();

    public virtual void Init() => AddListeners();

    public virtual void Dispose()
    {
        RemoveListeners();
        assetLoader?.UnloadLoadedAssets();
        assetLoader?.Dispose();
        assetLoader = null;
    }

    protected abstract void AddListeners();

    protected abstract void RemoveListeners();
}
