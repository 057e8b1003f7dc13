namespace Quillmoor.Engine;

/// <summary>A text of a layout. Colour tags, template variables "{count}" and pictures within the line are understood.</summary>
public class UIText : UIObject
{
    private string text = "";
    private SKColor color = SKColors.White;

    /// <summary>The text as written. Code that shows a value uses <see cref="SetText"/>, or a language switch writes the design text back.</summary>
    public string Text { get => text; set => Set(ref text, value); }

    /// <summary>Still the text of the design, which a language switch replaces.</summary>
    public bool IsDesignText { get; set; }

    /// <summary>A named style of the theme.</summary>
    public string Style { get; set; } = "";

    public SKColor Color { get => color; set => Set(ref color, value); }

    public float FontSize { get; set; } = 26;

    public string Font { get; set; } = "";

    public bool HasOutline { get; set; }

    /// <summary>Shows a text of the game, which a language switch leaves alone.</summary>
    public void SetText(string value)
    {
        IsDesignText = false;
        Text = value;
    }

    /// <summary>Sets a template variable; it survives a change of the text.</summary>
    public UIText SetVar(string name, string value) => this;

    public void ClearVars() { }
}

/// <summary>A text that the player writes.</summary>
public class UITextInput : UIText
{
    public event Action? TextChanged;

    public event Action? Submitted;

    public event Action? FocusChanged;

    /// <summary>Shown while nothing is written.</summary>
    public string Prompt { get; set; } = "";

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

    protected void RaiseChanged() => TextChanged?.Invoke();

    protected void RaiseSubmitted() => Submitted?.Invoke();
}

/// <summary>A text with pictures in its lines and links that can be clicked.</summary>
public class UIRichText : UIText
{
    public event Action<string>? LinkClicked;

    protected void RaiseLinkClicked(string link) => LinkClicked?.Invoke(link);
}
