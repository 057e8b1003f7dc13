namespace Quillmoor;

/// <summary>One of the game's big states. It shows the loading screen, loads what it needs and then its content.</summary>
public abstract class BaseScene
{
    public abstract int SceneIndex { get; }

    /// <summary>The id under which the preload pipeline loads the scene's assets.</summary>
    public abstract int PreloadId { get; }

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

    public virtual void Dispose() { }

    protected static void HideLoadingUI(bool delayed) => AppFacade.HideLoadingUI(delayed);

    protected abstract void OnEnter();

    protected abstract void OnExit();

    protected abstract void OnSceneLoaded(object? param);
}
