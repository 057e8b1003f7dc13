namespace Quillmoor;

/// <summary>Shows the loading screen while the assets of a scene load.</summary>
public abstract class PreloadScene : BaseScene
{
    public override int PreloadId => SceneIndex;

    protected abstract string LoadingText { get; }

    protected Dictionary<string, LoadKind> Assets { get; } = [];

    private static bool IsDelayed => AppConst.Instance.ShowLoadingProgress;

    protected override void OnEnter()
    {
        AppDispatcher.Instance.AddListener(AppMsg.SetLoadingUIProgressComplete, Show);
        AppFacade.SetLoadingState(LoadingText, 0, IsDelayed);
    }

    protected override void OnExit()
    {
        AppDispatcher.Instance.RemoveListener(AppMsg.SetLoadingUIProgressComplete, Show);
        LoadPipelineMgr.Instance.UnloadPreLoad(PreloadId);
    }

    protected override void OnSceneLoaded(object? param) => LoadPipelineMgr.Instance.PreLoad(PreloadId, AssetLoader, Assets,
        static (done, total) => AppFacade.SetLoadingUIProgress((int)((float)done / total * 100), IsDelayed),
        static () => AppFacade.SetLoadingUIProgressComplete(IsDelayed));

    private void Show()
    {
        LogUtil.Log($"[{GetType().Name}]ShowScene");
        HideLoadingUI(delayed: false);
    }
}

public sealed class LobbyScene : PreloadScene
{
    public override int SceneIndex => 1;

    protected override string LoadingText => "加载大厅";
}

public sealed class GameScene : PreloadScene
{
    public override int SceneIndex => 2;

    protected override string LoadingText => "加载玩法";

    protected override void OnExit()
    {
        base.OnExit();
        Assets.Clear();
    }
}
