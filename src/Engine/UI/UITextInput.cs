namespace Quillmoor.Engine;

/// <summary>A text that the player writes.</summary>
public class UITextInput : UIText
{
    private string prompt = "";

    public event Action? TextChanged;

    public event Action? Submitted;

    public event Action? FocusChanged;

    /// <summary>Shown while nothing is written.</summary>
    public string Prompt { get => prompt; set => Set(ref prompt, value); }

    public int MaxLength { get; set; }

    /// <summary>The characters that are accepted, as the inside of a character class ("0-9"); empty takes all.</summary>
    public string Restrict { get; set; } = "";

    public bool IsPassword { get; set; }

    public bool HasFocus { get; private set; }

    public void Focus()
    {
        HasFocus = true;
        FocusChanged?.Invoke();
    }

    protected override bool HasTags => false;

    protected override void OnTextChanged() => TextChanged?.Invoke();

    protected void RaiseSubmitted() => Submitted?.Invoke();
}
