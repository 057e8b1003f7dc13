namespace Quillmoor;

/// <summary>One of the game's big states. It shows the loading screen, loads what it needs and then its content.</summary>
public abstract class BaseScene
{
    private AssetLoader? assetLoader;

    public abstract int SceneIndex { get; }

    /// <summary>The id under which the preload pipeline loads the scene's assets.</summary>
    public abstract int PreloadId { get; }

    /// <summary>Loads for as long as the scene exists.</summary>
    public AssetLoader AssetLoader => assetLoader ??= new AssetLoader();

    public void Enter()
    {
        AppFacade.ShowLoadingUI();
        OnEnter();
    }

    public void Exit() => OnExit();

    public void SceneLoaded(object? param)
    {
        AppDispatcher.Instance.Dispatch(AppMsg.SceneChanged, SceneIndex);
        OnSceneLoaded(param);
    }

    public virtual void Dispose() => assetLoader?.Dispose();

    protected static void HideLoadingUI(bool delayed) => AppFacade.HideLoadingUI(delayed);

    protected abstract void OnEnter();

    protected abstract void OnExit();

    protected abstract void OnSceneLoaded(object? param);
}
