using System.Globalization;

namespace Quillmoor.Engine;

/// <summary>A text of a layout. Colour tags, template variables "{count}" and pictures within the line are understood.</summary>
public class UIText : UIObject
{
    private string text = "";
    private string style = "";
    private TextStyle look = TextStyle.Plain;
    private TextFit fit = TextFit.Auto;
    private Vector2 align;
    private int lines;
    private Dictionary<string, string>? vars;
    private TextLayout? layout;
    private readonly TextPicture picture = new();

    /// <summary>The text as written. Values are shown by <see cref="SetText(string?)"/>, or a language switch writes the design text back.</summary>
    public string Text
    {
        get => text;
        set
        {
            if (text == (value ??= ""))
                return;
            text = value;
            Refresh();
            OnTextChanged();
        }
    }

    /// <summary>Still the text of the design, which a language switch replaces.</summary>
    public bool IsDesignText { get; private set; } = true;

    public override string? CodeText { get => text; set => SetText(value); }

    /// <summary>A named style of the theme.</summary>
    public string Style
    {
        get => style;
        set
        {
            style = value;
            Look = Run.UI.Packages.Theme.Text(value);
        }
    }

    /// <summary>Font, size, colours and outline.</summary>
    public TextStyle Look
    {
        get => look;
        set
        {
            if (look == value)
                return;
            look = value;
            Refresh();
        }
    }

    public SKColor Color { get => look.Color; set => Look = look with { Color = value, Foot = null }; }

    public float FontSize { get => look.Size; set => Look = look with { Size = value }; }

    public string Font { get => look.Font; set => Look = look with { Font = value }; }

    public TextFit Fit
    {
        get => fit;
        set
        {
            fit = value;
            Refresh();
        }
    }

    /// <summary>Where the text stands in its box: 0 left and top, 0.5 in the middle, 1 right and bottom.</summary>
    public Vector2 Align
    {
        get => align;
        set
        {
            align = value;
            Refresh();
        }
    }

    /// <summary>The most lines that a wrapped text may take before it shrinks; 0 for as many as fit.</summary>
    public int Lines
    {
        get => lines;
        set
        {
            lines = value;
            Refresh();
        }
    }

    /// <summary>What is drawn, with its variables filled in.</summary>
    public virtual string ShownText => TextMarkup.Fill(text, vars);

    /// <summary>The room that the text itself takes.</summary>
    public Vector2 TextSize => Layout.Size;

    /// <summary>Whether the text is read from right to left.</summary>
    public bool BeginsAtRight => Layout.BeginsAtRight;

    /// <summary>All that its letters are drawn on.</summary>
    internal SKRect Area => Layout.Area;

    /// <summary>The entry of the language files that holds its design text, and that text.</summary>
    internal (string Key, string Text)? Design { get; set; }

    /// <summary>Tags in the text are understood and not shown.</summary>
    protected virtual bool HasTags => true;

    private protected TextLayout Layout => layout ??= TextLayout.Create(
        Run.UI.Fonts, TextMarkup.Read(ShownText, HasTags, ColorOf), look, new TextBox(Width, Height, align, fit, lines), FindPicture);

    /// <summary>Shows a text of the game, which a language switch leaves alone.</summary>
    public void SetText(string? value)
    {
        IsDesignText = false;
        Text = value ?? "";
    }

    public void SetText(object? value) => SetText(Convert.ToString(value, CultureInfo.InvariantCulture));

    /// <summary>Sets a template variable; it survives a change of the text.</summary>
    public UIText SetVar(string name, string value)
    {
        vars ??= [];
        if (vars.TryGetValue(name, out var before) && before == value)
            return this;
        vars[name] = value;
        Refresh();
        return this;
    }

    public void ClearVars()
    {
        vars = null;
        Refresh();
    }

    /// <summary>The text as a picture: drawn once, it costs nothing to grow, turn and show it again.</summary>
    public Texture ToTexture() => VectorTexture.Record(Run, Layout.Size, Layout.Draw);

    public override void Dispose()
    {
        layout?.Dispose();
        layout = null;
        picture.Dispose();
        base.Dispose();
    }

    internal override bool IsOnePicture => true;

    internal override (float Left, float Width) Content
    {
        get
        {
            var width = Math.Min(Width, TextSize.X);
            return ((Width - width) * align.X, width);
        }
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        // Once it stands still it is drawn again, sharp.
        if (picture.Draw(Layout, canvas, Run))
            Redraw();
    }

    /// <summary>Touches go through a text that nobody listens to.</summary>
    protected internal override UIObject? HitTest(Vector2 point) => IsListening ? base.HitTest(point) : null;

    protected override void OnSizeChanged(Vector2 oldSize)
    {
        if (fit != TextFit.Auto)
            Forget();
    }

    protected virtual void OnTextChanged() { }

    /// <summary>Lays the text out anew.</summary>
    protected void Refresh()
    {
        Forget();
        if (IsDisposed)
            return;
        if (fit == TextFit.Auto)
            Size = Layout.Size;
        Group?.OnContentChanged();
    }

    private void Forget()
    {
        layout?.Dispose();
        layout = null;
        Redraw();
    }

    private SKColor ColorOf(string name)
    {
        try
        {
            return Run.UI.Packages.Theme.Color(name);
        }
        catch (FormatException)
        {
            return look.Color;
        }
    }

    protected virtual Texture? FindPicture(string name) => Run.UI.Packages.Picture(name, this);
}
