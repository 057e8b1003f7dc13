using System.Text.Json;

namespace Quillmoor;

public sealed partial class UIMgr
{
    private const string LanguageKey = "UIMgr_switchLanguage";
    private const string LanguageFolder = "Data/MultiLanguage/";

    private readonly Dictionary<UILayer, UIComponent> layers = [];
    private readonly Dictionary<UIObject, UILayerSlot> lifted = [];
    private readonly List<string> commonPackages = [];

    public Vector2 ScreenCenter => Run.UI.Size / 2;

    /// <summary>The language whose texts the layouts show.</summary>
    public string UILanguage { get; private set; } = "";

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

    /// <summary>Names packages that stay loaded; only those named before <see cref="Init"/> count.</summary>
    public void RegisterCommonPackages(params string[] names) => commonPackages.AddRange(names.Except(commonPackages).ToArray());

    public void RemoveUIPackage(string name) => Run.UI.Packages.Remove(name);

    /// <summary>Shows every open screen in another language and keeps the choice.</summary>
    public void SetSwitchLanguage(string code)
    {
        var settings = AppConst.Instance;
        if (!settings.MultiLanguage || string.IsNullOrWhiteSpace(code) || (code == UILanguage && code == settings.DefaultLanguage)
            || !ReadLanguages().Contains(code) || !LoadLanguage(code))
            return;
        PrefsUtil.WriteObject(LanguageKey, code);
        AppDispatcher.Instance.Dispatch(AppMsg.SwitchLanguage);
        for (var i = openUIs.Count - 1; i >= 0; i--)
        {
            var ui = openUIs[i];
            Run.Guard(ui.SwitchLanguage, ui.UIName);
        }
    }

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

    /// <summary>Lifts objects into a layer, where they keep their place on the screen.</summary>
    public void SetUIObjectLayer(UILayer layer, params UIObject[] objects)
    {
        foreach (var item in objects)
        {
            var place = item.LocalToRoot(Vector2.Zero);
            if (item.Parent is { } parent)
                lifted.TryAdd(item, new UILayerSlot(parent, parent.GetChildIndex(item)));
            layers[layer].AddChild(item);
            item.Position = place;
        }
    }

    /// <summary>Puts lifted objects back where they came from.</summary>
    public void ResetUIObjectLayer(params UIObject[] objects)
    {
        foreach (var item in objects)
        {
            if (!lifted.Remove(item, out var slot) || slot.Parent.IsDisposed)
                continue;
            var place = slot.Parent.RootToLocal(item.Position);
            slot.Parent.AddChildAt(item, slot.Index);
            item.Position = place;
        }
    }

    public void SetUIObjectPosCenter(UIObject item) => item.Position = (Run.UI.Size - item.Size) / 2;

    public void SetUIObjectFullScreen(UIObject item) => item.Scale = Run.UI.Size / item.Size;

    public UIObject[] GetRootAllUI() => [.. Run.UI.Children];

    /// <summary>Switches all pointer input, of the UI and of the world.</summary>
    public void EnableEventSystem(bool enable) => Run.Input.Enabled = enable;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Run.UI.SizeChanged -= FitLayers;
        Run.UI.RemoveChildren(dispose: true);
        commonPackages.Clear();
        openUIs.Clear();
        updateUIs.Clear();
        sequence.Clear();
        sequencePool.Dispose();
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
        foreach (var package in commonPackages)
            Run.UI.Packages.Add(package);
        StartLanguage();
    }

    /// <summary>Layers and screens fill the stage, whatever the window's size.</summary>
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

    private void StartLanguage()
    {
        var settings = AppConst.Instance;
        if (!settings.MultiLanguage)
            return;
        UILanguage = settings.DefaultLanguage;
        var languages = ReadLanguages();
        if (languages.Count == 0)
            return;
        var code = PrefsUtil.ReadObject<string>(LanguageKey);
        if (string.IsNullOrWhiteSpace(code))
            code = LangueUtil.GetLangue(languages);
        if (!string.IsNullOrWhiteSpace(code) && code != UILanguage)
            LoadLanguage(code);
    }

    private List<string> ReadLanguages()
    {
        try
        {
            var text = Run.Resources.Load<TextAsset>(LanguageFolder + "#MultiLanguageInfo")?.Text;
            return string.IsNullOrWhiteSpace(text) ? [] : JsonSerializer.Deserialize<List<string>>(text) ?? [];
        }
        catch (JsonException e)
        {
            LogUtil.LogError("[UIMgr]" + e.Message);
            return [];
        }
    }

    private bool LoadLanguage(string code)
    {
        var xml = Run.Resources.Load<TextAsset>(LanguageFolder + code)?.Text;
        if (string.IsNullOrWhiteSpace(xml))
            return false;
        Run.UI.Packages.SetStrings(xml);
        UILanguage = AppConst.Instance.SwitchLanguage = code;
        return true;
    }
}
