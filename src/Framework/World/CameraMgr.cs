namespace Quillmoor;

/// <summary>Manages the cameras, converts between world, UI and screen coordinates, and enables input on the board.</summary>
public sealed class CameraMgr : BaseMgr<CameraMgr>
{
    // The cameras are far apart, so that each one sees only its own objects.
    private static readonly Vector3 MainRootPosition = new(100, 100, 0);
    private static readonly Vector3 UIRootPosition = new(10000, 10000, 0);
    private const float UIDepth = 10;
    private readonly HashSet<string> raycastBlocks = [];
    private SceneObject root = null!;
    private Camera? uiCamera;
    private Camera? otherCamera;
    private bool isShaking;

    public Camera MainCamera { get; private set; } = null!;

    /// <summary>The parent of the main camera. Move this object instead of the camera.</summary>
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

    /// <summary>Returns the camera that draws the layer "UI" above the board. Created on first use.</summary>
    public Camera CreateUICamera()
    {
        if (uiCamera != null)
            return uiCamera;
        uiCamera = CreateCamera("UICamera", LayerUtil.UIName, UIRootPosition);
        uiCamera.Depth = UIDepth;
        return uiCamera;
    }

    /// <summary>Returns an additional camera. The parameters are used only by the first call, which creates it.</summary>
    public Camera GetOtherCamera(Vector3 position, Vector3 rotation, float size)
    {
        if (otherCamera != null)
            return otherCamera;
        otherCamera = CreateCamera("OtherCamera", LayerUtil.DefaultName, position, size);
        otherCamera.Object.Parent!.LocalRotation = rotation;
        return otherCamera;
    }

    /// <summary>Blocks or unblocks input on the board for a reason. Input is enabled if no reason blocks it.</summary>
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

    /// <summary>Converts a world position to a UI position, in design pixels from the top left.</summary>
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

    /// <summary>Returns the world position that appears at the same screen position in another camera.</summary>
    public static Vector3 CameraToCamera(Camera from, Camera to, Vector3 point) => to.ScreenToWorld(from.WorldToScreen(point));

    public Vector2 ScreenToWorld2D(Vector2 pixel)
    {
        var point = MainCamera.ScreenToWorld(pixel);
        return new Vector2(point.X, point.Y);
    }

    /// <summary>Returns the viewport position in the UI camera, from 0 to 1, starting at the bottom left.</summary>
    public Vector2 WorldToUIViewport(Vector3 point) => ToViewport(CreateUICamera(), point);

    public static bool IsInView(Camera camera, Vector3 point) => ToViewport(camera, point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

    /// <summary>Returns true if a part of the renderer is in the camera's view.</summary>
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

    /// <summary>Returns half the width and height of the camera's view in world units.</summary>
    public static Vector2 GetHalfExtents(Camera camera) => new Vector2(camera.Aspect, 1) * camera.OrthographicSize;

    /// <summary>Returns how much larger the main camera's view is than the design.</summary>
    public float GetOrthoSizeAboveDesign() => MainOrthoSize - ScreenMetrics.CameraSize;

    /// <summary>Returns the difference between the aspect ratios of the screen and the design. Positive on taller screens.</summary>
    public static float GetAspectDelta() => ScreenMetrics.ScreenAspect - ScreenMetrics.DesignAspect;

    /// <summary>Resets the main camera to the size that fits the whole board into the window.</summary>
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
        // Only the main camera handles input, so that one switch can disable input on the board.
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
