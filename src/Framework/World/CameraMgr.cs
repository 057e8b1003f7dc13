namespace Quillmoor;

/// <summary>Owns the camera of the board, turns places of the world into places of the UI, and lets the board be touched or not.</summary>
public sealed class CameraMgr : BaseMgr<CameraMgr>
{
    private static readonly Vector3 MainRootPosition = new(100, 100, 0);
    private readonly HashSet<string> raycastBlocks = [];
    private SceneObject root = null!;
    private bool isShaking;

    public Camera MainCamera { get; private set; } = null!;

    /// <summary>The object that carries the main camera; move this one.</summary>
    public SceneObject MainCameraRoot { get; private set; } = null!;

    public bool IsRaycastEnabled => raycastBlocks.Count == 0;

    public float MainOrthoSize
    {
        get => MainCamera.OrthographicSize;
        set => MainCamera.OrthographicSize = value;
    }

    public override void Init()
    {
        base.Init();
        root = FrameRoots.Create(FrameRoots.Camera);
        MainCameraRoot = new SceneObject("MainCameraRoot", root) { Position = MainRootPosition };
        var item = new SceneObject("MainCamera", MainCameraRoot) { Tag = "MainCamera" };
        MainCamera = item.Add<Camera>();
        MainCamera.Background = SKColors.Black;
        item.Add<CameraAdaptiveMB>().DoAdaptive(ScreenMetrics.CameraSize);
    }

    public override void Dispose()
    {
        base.Dispose();
        root?.DestroyNow();
    }

    /// <summary>The board can be touched only while no reason against it is left.</summary>
    public void SetRaycastEnabled(bool enabled, string reason)
    {
        var before = IsRaycastEnabled;
        if (enabled)
            raycastBlocks.Remove(reason);
        else
            raycastBlocks.Add(reason);
        if (before == IsRaycastEnabled)
            return;
        MainCamera.CanPick = IsRaycastEnabled;
        AppDispatcher.Instance.Dispatch(AppMsg.CameraRaycastChanged, IsRaycastEnabled);
    }

    public bool IsRaycastBlockedBy(string reason) => raycastBlocks.Contains(reason);

    /// <summary>From the world to the stage of the UI, in design pixels from the top left.</summary>
    public Vector2 WorldToUIRoot(Vector3 point)
    {
        var screen = GameRun.Current.Screen;
        return (MainCamera.WorldToScreen(point) - new Vector2(screen.Left, screen.Top)) / screen.Scale;
    }

    public Vector3 UIRootToWorld(Vector2 point)
    {
        var screen = GameRun.Current.Screen;
        return MainCamera.ScreenToWorld(point * screen.Scale + new Vector2(screen.Left, screen.Top));
    }

    public void ShakeMainCamera()
    {
        if (isShaking)
            return;
        isShaking = true;
        var run = GameRun.Current;
        var item = MainCamera.Object;
        var rest = item.LocalPosition;
        run.Tweens.Run(1, part => item.LocalPosition = rest + ShakeOffset(run.Random, part)).For(item).Then(() =>
        {
            item.LocalPosition = rest;
            isShaking = false;
        });
    }

    private static Vector3 ShakeOffset(Random random, float part)
    {
        var strength = 0.2f * (1 - part);
        return new Vector3((random.NextSingle() * 2 - 1) * strength, (random.NextSingle() * 2 - 1) * strength, 0);
    }
}
