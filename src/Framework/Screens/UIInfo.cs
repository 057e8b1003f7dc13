namespace Quillmoor;

/// <summary>How a screen wants to be shown.</summary>
public sealed class UIInfo
{
    public const string PopupSound = "openPanel";

    public string PackageName { get; set; } = "";

    public string ComponentName { get; set; } = "";

    public UILayer Layer { get; set; } = UILayer.Normal;

    public UIKind Kind { get; set; }

    public UIType UIType { get; set; }

    /// <summary>The message that opens the screen, once it was asked for.</summary>
    public BaseMsg? OpenMsg { get; set; }

    public BaseMsg? CloseMsg { get; set; }

    public bool CloseOnSceneSwitch { get; set; }

    /// <summary>Heard as the screen opens.</summary>
    public string Sound { get; set; } = "";

    /// <summary>Calls the screen's <c>OnRefresh</c> every frame.</summary>
    public bool NeedUpdate { get; set; }

    /// <summary>The board takes no input while the screen is open.</summary>
    public bool DisableSceneRaycast { get; set; }

    public bool OpenAnim { get; set; }

    public bool CloseAnim { get; set; }

    /// <summary>Dims what lies behind the screen.</summary>
    public bool HasMask { get; set; }

    public bool MaskClickClose { get; set; }

    public SKColor MaskColor { get; set; } = new(0, 0, 0, 166);

    /// <summary>A window above everything else, which is dimmed and takes no input. It grows in and out, unless it comes at once.</summary>
    public void SetPopup(bool animated = true, string sound = PopupSound)
    {
        Layer = UILayer.Top;
        DisableSceneRaycast = HasMask = true;
        OpenAnim = CloseAnim = animated;
        Sound = sound;
    }
}

/// <summary>A component that a screen shows inside itself.</summary>
public sealed class SubUIInfo(string uiName, string packageName, string componentName)
{
    public string UIName { get; } = uiName;

    public string PackageName { get; } = packageName;

    public string ComponentName { get; } = componentName;

    public string ResName { get; internal set; } = "";

    public string DisplayName { get; internal set; } = "";

    public UIComponent? Panel { get; internal set; }
}

/// <summary>A screen that waits for the one before it to close.</summary>
public sealed class UISequenceItem(BaseUI view)
{
    public BaseUI View { get; } = view;

    public bool IsOpened { get; internal set; }
}

/// <summary>Where an object stood before it was lifted into a layer.</summary>
public readonly record struct UILayerSlot(UIComponent Parent, int Index, bool Touchable);
