namespace Quillmoor;

/// <summary>Base class of scenes, the main states of the game. Shows the loading screen, then loads the assets and the content.</summary>
public abstract class BaseScene
{
    private AssetLoader? assetLoader;

    public abstract int SceneIndex { get; }

    /// <summary>The id of the scene's assets in <see cref="LoadPipelineMgr"/>.</summary>
    public abstract int PreloadId { get; }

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
