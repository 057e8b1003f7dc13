namespace Quillmoor;

public sealed partial class UIMgr
{
    private readonly Dictionary<UILayer, UIComponent> layers = [];
    private readonly Dictionary<UIObject, UILayerSlot> lifted = [];
    private readonly List<string> commonPackages = [];

    public Vector2 ScreenCenter => Run.UI.Size / 2;

    public override void Init()
    {
        base.Init();
        InitUIMgr();
    }

    public override void DisposeBefore()
    {
        base.DisposeBefore();
        DisposeAllUI();
    }

    /// <summary>Registers packages that are loaded by <see cref="Init"/> and stay loaded.</summary>
    public void RegisterCommonPackages(params string[] names) => commonPackages.AddRange(names.Except(commonPackages).ToArray());

    public void RemoveUIPackage(string name) => Run.UI.Packages.Remove(name);

    public void SetUILayerAddTop(UIObject? item, UILayer layer)
    {
        if (item != null)
            layers[layer].AddChild(item);
    }

    public void SetUILayerAddBottom(UIObject? item, UILayer layer)
    {
        if (item != null)
            layers[layer].AddChildAt(item, 0);
    }

    /// <summary>Moves objects to another layer. They keep their position on the screen and ignore touches.</summary>
    public void SetUIObjectLayer(UILayer layer, params UIObject[] objects)
    {
        foreach (var item in objects)
        {
            var place = item.LocalToRoot(Vector2.Zero);
            if (item.Parent is { } parent)
            {
                lifted.TryAdd(item, new UILayerSlot(parent, parent.GetChildIndex(item), item.Touchable));
                item.Touchable = false;
            }
            layers[layer].AddChild(item);
            item.Position = place;
        }
    }

    /// <summary>Moves objects back from <see cref="SetUIObjectLayer"/> to their original parents.</summary>
    public void ResetUIObjectLayer(params UIObject[] objects)
    {
        foreach (var item in objects)
        {
            if (!lifted.Remove(item, out var slot) || slot.Parent.IsDisposed)
                continue;
            var place = slot.Parent.RootToLocal(item.Position);
            slot.Parent.AddChildAt(item, slot.Index);
            item.Position = place;
            item.Touchable = slot.Touchable;
        }
    }

    /// <summary>Moves objects back into a closing screen, so that they are disposed with it.</summary>
    private void ResetObjectsOf(UIComponent panel) =>
        ResetUIObjectLayer([.. lifted.Where(pair => pair.Value.Parent.IsWithin(panel)).Select(static pair => pair.Key)]);

    public void SetUIObjectPosCenter(UIObject item) => item.Position = (Run.UI.Size - item.Size) / 2;

    public void SetUIObjectFullScreen(UIObject item) => item.Scale = Run.UI.Size / item.Size;

    public UIObject[] GetRootAllUI() => [.. Run.UI.Children];

    public int GetStageRenderOrder() => Run.UI.SortingOrder;

    /// <summary>Returns the number of window pixels per design pixel.</summary>
    public float GetUIContentScaleFactor() => Run.Screen.Scale;

    /// <summary>Returns the names of the packages that a loaded package uses.</summary>
    public IReadOnlyCollection<string> GetUIPackageDependencies(string name) => Run.UI.Packages.Get(name)?.Dependencies ?? [];

    /// <summary>Turns all pointer input on or off, for the UI and the world.</summary>
    public void EnableEventSystem(bool enable) => Run.Input.Enabled = enable;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Run.UI.SizeChanged -= FitLayers;
        Run.UI.Submitted -= Confirm;
        Run.UI.RemoveChildren(dispose: true);
        commonPackages.Clear();
        openUIs.Clear();
        updateUIs.Clear();
        sequence.Clear();
    }

    private void InitUIMgr()
    {
        LogUtil.Log("[UIMgr]InitUIMgr");
        FrameRoots.Create(FrameRoots.UI).LocalPosition = new Vector3(10000, 10000, 0);
        FrameRoots.Create(FrameRoots.UICache);
        LogUtil.Log($"[UIMgr]StandardResolution: ({Screen.DesignWidth}, {Screen.DesignHeight})");
        foreach (var layer in Enum.GetValues<UILayer>().Where(static layer => layer != UILayer.None).Order())
        {
            var root = new UIComponent { Name = layer.ToString(), Opaque = false, SortingOrder = (int)layer * 100 };
            layers[layer] = root;
            Run.UI.AddChild(root);
        }
        FitLayers();
        Run.UI.SizeChanged += FitLayers;
        Run.UI.Submitted += Confirm;
        Run.UI.Packages.RemoveAll();
        foreach (var package in commonPackages)
            ResMgr.Instance.AddUIPackage(package);
        StartLanguage();
    }

    /// <summary>Resizes layers and screens when the size of the stage has changed.</summary>
    private void FitLayers()
    {
        foreach (var layer in layers.Values)
            layer.Size = Run.UI.Size;
        foreach (var ui in openUIs)
        {
            if (ui.Root != null)
                ui.Root.Size = Run.UI.Size;
            if (ui.Mask != null)
                ui.Mask.Position = ScreenCenter;
        }
    }
}
