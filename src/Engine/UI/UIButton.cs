namespace Quillmoor.Engine;

public enum ButtonMode
{
    Common, Check, Radio,
}

public enum DownEffect
{
    None, Dark, Scale,
}

/// <summary>
/// A button. Its controller "button" shows its state and has the pages up, down, over, selectedOver, disabled and selectedDisabled.
/// </summary>
public class UIButton : UIComponent
{
    private static readonly string[] States = ["up", "down", "over", "selectedOver", "disabled", "selectedDisabled"];
    private UIController? state, iconPages, stylePages;
    private UIObject? titleObject, iconObject;
    private string title = "", icon = "";
    private bool selected, isPressed;
    private float edge;

    /// <summary>Raised when the player has switched a check or radio button.</summary>
    public event Action? Changed;

    public ButtonMode Mode { get; set; }

    public DownEffect DownEffect { get; set; }

    public float DownEffectValue { get; set; } = 0.9f;

    /// <summary>The click sound. If null, the default sound of the stage is played.</summary>
    public AudioClip? Sound { get; set; }

    public float SoundVolume { get; set; } = 1;

    public bool MuteClickSound { get; set; }

    /// <summary>Turns off <see cref="DownEffect.Scale"/> for this button.</summary>
    public bool NoDownScale { get; set; }

    /// <summary>The text of the child "title". After it is set, a change of language does not replace it.</summary>
    public string Title
    {
        get => titleObject?.CodeText ?? (titleObject as UIButton)?.Title ?? title;
        set
        {
            title = value ?? "";
            titleObject?.CodeText = title;
            (titleObject as UIButton)?.Title = title;
            Arrange();
        }
    }

    /// <summary>True while the button is pressed and drawn darker.</summary>
    internal bool IsDark => isPressed && DownEffect == DownEffect.Dark;

    internal UIText? TitleText => titleObject as UIText ?? (titleObject as UIButton)?.TitleText;

    /// <summary>The address of the image in the child "icon".</summary>
    public string Icon
    {
        get => icon;
        set
        {
            icon = value ?? "";
            (iconObject as UILoader)?.Url = icon;
            (iconObject as UIButton)?.Icon = icon;
            Arrange();
        }
    }

    public bool Selected
    {
        get => selected;
        set
        {
            if (Mode == ButtonMode.Common || selected == value)
                return;
            selected = value;
            ShowState();
        }
    }

    /// <summary>True on page 0 of the controller "cont_icon".</summary>
    public virtual bool IconShown
    {
        get => iconPages?.SelectedIndex == 0;
        set => iconPages?.SelectedIndex = value ? 0 : 1;
    }

    /// <summary>The selected page of the controller "cont_style", 0 or 1.</summary>
    public int StyleIndex
    {
        get => stylePages?.SelectedIndex ?? 0;
        set => stylePages?.SelectedIndex = Math.Clamp(value, 0, 1);
    }

    /// <summary>Scales the button down while it is pressed.</summary>
    public void SetDownScaleEffect(float factor = 0.9f) => (DownEffect, DownEffectValue) = (DownEffect.Scale, factor);

    public void PlayClickSound()
    {
        if ((Sound ?? Run.UI.ButtonSound) is { } clip)
            Run.Audio.PlayOnce(clip, SoundVolume * Run.UI.ButtonSoundVolume);
    }

    /// <summary>Raises the click without a sound. With <paramref name="showPress"/> the button also looks pressed for a moment.</summary>
    public void FireClick(bool showPress = false)
    {
        if (showPress && Mode == ButtonMode.Common)
        {
            isPressed = true;
            ShowState();
            After(0.1, Release).IgnoreTimeScale();
        }
        OnClicked(new UIEvent { Target = this, Sender = this });
    }

    /// <summary>Toggles a check button or selects a radio button without raising an event.</summary>
    public void FireClickState()
    {
        if (Mode == ButtonMode.Check || Mode == ButtonMode.Radio)
            Selected = Mode == ButtonMode.Radio || !selected;
    }

    internal override void OnBuilt()
    {
        (iconPages, stylePages) = (GetController("cont_icon"), GetController("cont_style"));
        state = GetController("button");
        if (state == null)
            AddController(state = new UIController("button", States));
        (titleObject, iconObject) = (GetChild("title"), GetChild("icon"));
        edge = Children.Max(static child => (child as UIGraph)?.Ground?.Edge) ?? 0;
        ShowState();
    }

    protected internal override UIObject? HitTest(Vector2 point) => base.HitTest(point) switch
    {
        null => null,
        UITextInput input => input,
        var hit => ButtonAbove(hit),
    };

    /// <summary>Moves the children down with a pressed background.</summary>
    protected internal override void DrawChild(UIObject child, SKCanvas canvas)
    {
        var sinks = isPressed && edge > 0 && child is not UIGraph { Ground.Edge: > 0 };
        if (sinks)
            canvas.Translate(0, edge);
        base.DrawChild(child, canvas);
        if (sinks)
            canvas.Translate(0, -edge);
    }

    protected internal override void OnTouchBegin(UIEvent touch)
    {
        base.OnTouchBegin(touch);
        isPressed = true;
        touch.IsCaptured = true;
        if (Mode == ButtonMode.Common && !MuteClickSound && !(Grayed && HasPage("disabled")))
            PlayClickSound();
        ShowState();
    }

    protected internal override void OnTouchEnd(UIEvent touch)
    {
        base.OnTouchEnd(touch);
        Release();
    }

    protected internal override void OnTouchCancelled()
    {
        base.OnTouchCancelled();
        Release();
    }

    protected internal override void OnClicked(UIEvent click)
    {
        var before = selected;
        FireClickState();
        if (selected != before)
            Changed?.Invoke();
        base.OnClicked(click);
    }

    protected override void OnGrayed() => ShowState();

    protected override void OnSizeChanged(Vector2 oldSize)
    {
        base.OnSizeChanged(oldSize);
        Arrange();
    }

    /// <summary>Positions title and icon of a button without a layout file.</summary>
    protected virtual void Arrange() { }

    private void Release()
    {
        isPressed = false;
        ShowState();
    }

    private UIButton ButtonAbove(UIObject hit)
    {
        for (var item = hit; item != null && item != this; item = item.Parent)
        {
            if (item is UIButton inner)
                return inner;
        }
        return this;
    }

    private bool HasPage(string page) => state != null && state.Pages.Contains(page);

    private void ShowState()
    {
        var down = selected || isPressed;
        var page = Grayed && HasPage("disabled") ? down ? "selectedDisabled" : "disabled" : down ? "down" : "up";
        state?.SelectedPage = HasPage(page) ? page : Grayed ? "disabled" : down ? "down" : "up";
        foreach (var child in Children)
            (child as UIGraph)?.IsPressed = isPressed;
        PressScale = isPressed && DownEffect == DownEffect.Scale && !NoDownScale ? DownEffectValue : 1;
        if (DownEffect == DownEffect.Dark)
            Redraw();
    }
}
