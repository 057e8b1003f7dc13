namespace Quillmoor;

/// <summary>The board and what belongs to it. There is one, and it lives as long as the game.</summary>
public sealed class GamePlayWorld : BaseECSWorld
{
    private static readonly Vector3 CameraPlace = new(-0.35f, 0.5f, 0);

    public LevelEntity LevelEntity { get; private set; } = null!;

    public LevelGenerateSystem LevelGenerateSystem { get; private set; } = null!;

    protected override void OnWake()
    {
        CameraMgr.Instance.MainCameraRoot.Position = CameraPlace;
        var loader = SceneMgr.Instance.AssetLoader;
        FitToView(loader.SyncLoadCacheInstance("Prefab/Bg/Bg")!);
        loader.SyncLoadCacheInstance("Prefab/Bg/Board")?.SetParent(Object, keepWorld: false);
        LevelEntity = new LevelEntity(Object);
        LevelGenerateSystem = new LevelGenerateSystem(this);
        ShowBoard();
    }

    /// <summary>The board that the player left, or a new one.</summary>
    private void ShowBoard()
    {
        var data = QMLocalDataCtrl.Instance;
        if (data.IsStartNewGame || !data.LastLevel.blockColors.Any(static column => column.Any(static color => color > 0)))
            LevelGenerateSystem.GenerateLevel(GameSettingConst.NewDiffConfig[0]);
        else
            LevelGenerateSystem.FillBoard(data.LastLevel.blockColors, data.LastLevel.blockTypes);
        LevelEntity.PlayDropIn();
    }

    /// <summary>Stretches the sky over all that the camera sees, in a window of any shape.</summary>
    private void FitToView(SceneObject background)
    {
        background.SetParent(Object, keepWorld: false);
        background.Add<SkyFit>();
    }

    private sealed class SkyFit : Component
    {
        protected override void OnUpdate()
        {
            var camera = CameraMgr.Instance.MainCamera;
            var height = camera.OrthographicSize * 2;
            Object.Position = camera.Object.Position with { Z = Object.Position.Z };
            Object.Get<SpriteRenderer>()!.Size = new Vector2(height * camera.Aspect, height);
        }
    }
}
