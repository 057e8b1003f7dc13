namespace Quillmoor.Engine;

public enum ButtonMode
{
    Common, Check, Radio,
}

public enum DownEffect
{
    None, Dark, Scale,
}

/// <summary>A component that is pressed. Its controller "button" has the pages up, down, over, selectedOver, disabled, selectedDisabled.</summary>
public class UIButton : UIComponent
{
    private string title = "", icon = "";
    private bool selected;

    /// <summary>Raised when a check or radio button was switched by the player.</summary>
    public event Action? Changed;

    public ButtonMode Mode { get; set; }

    public DownEffect DownEffect { get; set; }

    public float DownEffectValue { get; set; } = 0.9f;

    /// <summary>The sound of a click; null plays the stage's own.</summary>
    public AudioClip? Sound { get; set; }

    public float SoundVolume { get; set; } = 1;

    /// <summary>This button makes no sound.</summary>
    public bool MuteClickSound { get; set; }

    /// <summary>This button keeps its size when pressed.</summary>
    public bool NoDownScale { get; set; }

    /// <summary>The text of the child "title"; setting it marks it as shown by the game.</summary>
    public string Title { get => title; set => Set(ref title, value); }

    /// <summary>The address that the child "icon" shows.</summary>
    public string Icon { get => icon; set => Set(ref icon, value); }

    public bool Selected { get => selected; set => Set(ref selected, value); }

    /// <summary>Page 1 of the controller "cont_icon".</summary>
    public bool IconShown
    {
        get => GetController("cont_icon")?.SelectedIndex == 1;
        set => GetController("cont_icon")?.SelectedIndex = value ? 1 : 0;
    }

    /// <summary>The page of the controller "cont_style".</summary>
    public int StyleIndex
    {
        get => GetController("cont_style")?.SelectedIndex ?? 0;
        set => GetController("cont_style")?.SelectedIndex = value;
    }

    /// <summary>Grows smaller about its middle while it is pressed.</summary>
    public void SetDownScaleEffect(float factor = 0.9f) => (DownEffect, DownEffectValue) = (DownEffect.Scale, factor);

    public void PlayClickSound() { }

    /// <summary>Clicks the button as a player would; a silent click shows no press.</summary>
    public void FireClick(bool showPress = false) => OnClicked(new UIEvent { Target = this, Sender = this });

    protected void RaiseChanged() => Changed?.Invoke();
}
