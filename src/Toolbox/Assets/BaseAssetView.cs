namespace Quillmoor;

/// <summary>Base class of views that are not screens. The assets that a view loads are unloaded with it.</summary>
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
