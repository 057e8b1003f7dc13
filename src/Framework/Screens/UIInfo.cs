namespace Quillmoor;

/// <summary>Settings of a screen.</summary>
public sealed class UIInfo
{
    public const string PopupSound = "openPanel";

    public string PackageName { get; set; } = "";

    public string ComponentName { get; set; } = "";

    public UILayer Layer { get; set; } = UILayer.Normal;

    public UIKind Kind { get; set; }

    public UIType UIType { get; set; }

    /// <summary>The message that opens the screen. Null until <see cref="BaseUI.GetOpenMsg"/> is called.</summary>
    public BaseMsg? OpenMsg { get; set; }

    public BaseMsg? CloseMsg { get; set; }

    public bool CloseOnSceneSwitch { get; set; }

    /// <summary>The sound that plays when the screen opens.</summary>
    public string Sound { get; set; } = "";

    /// <summary>Calls <c>OnRefresh</c> of the screen in every frame.</summary>
    public bool NeedUpdate { get; set; }

    /// <summary>Blocks input to the world while the screen is open.</summary>
    public bool DisableSceneRaycast { get; set; }

    public bool OpenAnim { get; set; }

    public bool CloseAnim { get; set; }

    /// <summary>Darkens everything behind the screen.</summary>
    public bool HasMask { get; set; }

    public bool MaskClickClose { get; set; }

    public SKColor MaskColor { get; set; } = new(0, 0, 0, 166);

    /// <summary>
    /// Makes the screen a popup: everything behind it is darkened and blocked. With <paramref name="animated"/> it scales in and out,
    /// otherwise it fades in.
    /// </summary>
    public void SetPopup(bool animated = true, string sound = PopupSound)
    {
        Layer = UILayer.Top;
        DisableSceneRaycast = HasMask = true;
        OpenAnim = CloseAnim = animated;
        Sound = sound;
    }
}

/// <summary>A component that is shown inside a screen.</summary>
public sealed class SubUIInfo(string uiName, string packageName, string componentName)
{
    public string UIName { get; } = uiName;

    public string PackageName { get; } = packageName;

    public string ComponentName { get; } = componentName;

    public string ResName { get; internal set; } = "";

    public string DisplayName { get; internal set; } = "";

    public UIComponent? Panel { get; internal set; }
}

/// <summary>An entry of the queue of screens.</summary>
public sealed class UISequenceItem(BaseUI view)
{
    public BaseUI View { get; } = view;

    public bool IsOpened { get; internal set; }
}

/// <summary>The original position of an object that was moved to another layer.</summary>
public readonly record struct UILayerSlot(UIComponent Parent, int Index, bool Touchable);
