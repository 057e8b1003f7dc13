namespace Quillmoor;

/// <summary>Owns the camera of the board, turns places of the world into places of the UI, and lets the board be touched or not.</summary>
public sealed class CameraMgr : BaseMgr<CameraMgr>
{
    // Far from each other, so that none shows what belongs to another.
    private static readonly Vector3 MainRootPosition = new(100, 100, 0);
    private static readonly Vector3 UIRootPosition = new(10000, 10000, 0);
    private const float UIDepth = 10;
    private readonly HashSet<string> raycastBlocks = [];
    private SceneObject root = null!;
    private Camera? uiCamera;
    private Camera? otherCamera;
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

    private float FittingSize => MainCamera.Object.Get<CameraAdaptiveMB>()!.FittingSize;

    public override void Init()
    {
        base.Init();
        root = FrameRoots.Create(FrameRoots.Camera);
        MainCamera = CreateCamera("MainCamera", LayerUtil.DefaultName, MainRootPosition);
        MainCamera.Background = SKColors.Black;
        MainCamera.CanPick = true;
        MainCamera.Object.Tag = MainCamera.Object.Name;
        MainCameraRoot = MainCamera.Object.Parent!;
    }

    public override void Dispose()
    {
        base.Dispose();
        root?.DestroyNow();
    }

    /// <summary>Shows objects of the layer "UI" above the board; made on first use.</summary>
    public Camera CreateUICamera()
    {
        if (uiCamera != null)
            return uiCamera;
        uiCamera = CreateCamera("UICamera", LayerUtil.UIName, UIRootPosition);
        uiCamera.Depth = UIDepth;
        return uiCamera;
    }

    /// <summary>One more camera for whatever a game wants; later calls give the same.</summary>
    public Camera GetOtherCamera(Vector3 position, Vector3 rotation, float size)
    {
        if (otherCamera != null)
            return otherCamera;
        otherCamera = CreateCamera("OtherCamera", LayerUtil.DefaultName, position, size);
        otherCamera.Object.Parent!.LocalRotation = rotation;
        return otherCamera;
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

    /// <summary>The place that a second camera shows where the first shows this one.</summary>
    public static Vector3 CameraToCamera(Camera from, Camera to, Vector3 point) => to.ScreenToWorld(from.WorldToScreen(point));

    public Vector2 ScreenToWorld2D(Vector2 pixel)
    {
        var point = MainCamera.ScreenToWorld(pixel);
        return new Vector2(point.X, point.Y);
    }

    /// <summary>Where the UI camera shows a place: 0 to 1, from the lower left corner.</summary>
    public Vector2 WorldToUIViewport(Vector3 point) => ToViewport(CreateUICamera(), point);

    public static bool IsInView(Camera camera, Vector3 point) => ToViewport(camera, point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

    /// <summary>Whether any of the space that the renderer takes lies in the camera's view.</summary>
    public static bool IsVisible(Camera camera, Renderer renderer)
    {
        var bounds = ObjectUtil.GetBounds(renderer);
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var x in new[] { bounds.Left, bounds.Right })
        {
            foreach (var y in new[] { bounds.Top, bounds.Bottom })
            {
                var corner = ToViewport(camera, new Vector3(x, y, 0));
                (low, high) = (Vector2.Min(low, corner), Vector2.Max(high, corner));
            }
        }
        return low is { X: < 1, Y: < 1 } && high is { X: > 0, Y: > 0 };
    }

    /// <summary>Half of the width and half of the height that a camera shows, in world units.</summary>
    public static Vector2 GetHalfExtents(Camera camera) => new Vector2(camera.Aspect, 1) * camera.OrthographicSize;

    /// <summary>How much more than the design the main camera shows upwards.</summary>
    public float GetOrthoSizeAboveDesign() => MainOrthoSize - ScreenMetrics.CameraSize;

    /// <summary>Above 0 on a screen that is taller than the design.</summary>
    public static float GetAspectDelta() => ScreenMetrics.ScreenAspect - ScreenMetrics.DesignAspect;

    /// <summary>Back to the size that shows the whole board in this window.</summary>
    public void ResetOrthoSize() => MainOrthoSize = FittingSize;

    public void TweenOrthoToDefault() => GameRun.Current.Tweens
        .To(() => MainOrthoSize, size => MainOrthoSize = size, FittingSize, 0.8)
        .For(MainCamera)
        .With(Ease.SineIn);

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

    private Camera CreateCamera(string name, string layerName, Vector3 position, float size = ScreenMetrics.CameraSize)
    {
        var holder = new SceneObject(name + "Root", root) { Position = position };
        var camera = new SceneObject(name, holder).Add<Camera>();
        camera.CullingMask = LayerUtil.MaskOf(layerName);
        // Touches come in by the main camera alone, so that one switch keeps them from the board.
        camera.CanPick = false;
        camera.Object.Add<CameraAdaptiveMB>().DoAdaptive(size);
        return camera;
    }

    private static Vector2 ToViewport(Camera camera, Vector3 point)
    {
        var screen = GameRun.Current.Screen;
        var at = camera.WorldToScreen(point) - new Vector2(screen.Left, screen.Top);
        return new Vector2(at.X / screen.Width, 1 - at.Y / screen.Height);
    }

    private static Vector3 ShakeOffset(Random random, float part)
    {
        var strength = 0.2f * (1 - part);
        return new Vector3((random.NextSingle() * 2 - 1) * strength, (random.NextSingle() * 2 - 1) * strength, 0);
    }
}
