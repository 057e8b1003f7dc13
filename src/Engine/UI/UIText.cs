using System.Globalization;

namespace Quillmoor.Engine;

/// <summary>Shows a text. It can contain tags for colours and images, and variables such as "{count}".</summary>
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

    /// <summary>
    /// The text with tags and variables. Use <see cref="SetText(string?)"/> for values, because a change of language replaces texts that
    /// were set here.
    /// </summary>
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

    /// <summary>True if the text comes from the layout. A change of language replaces it.</summary>
    public bool IsDesignText { get; private set; } = true;

    public override string? CodeText { get => text; set => SetText(value); }

    /// <summary>The name of a text style of the theme.</summary>
    public string Style
    {
        get => style;
        set
        {
            style = value;
            Look = Run.UI.Packages.Theme.Text(value);
        }
    }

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

    /// <summary>The position of the text in its box: 0 is left or top, 0.5 the centre, 1 right or bottom.</summary>
    public Vector2 Align
    {
        get => align;
        set
        {
            align = value;
            Refresh();
        }
    }

    /// <summary>The maximum number of lines of a wrapped text. A longer text shrinks. 0 means no limit.</summary>
    public int Lines
    {
        get => lines;
        set
        {
            lines = value;
            Refresh();
        }
    }

    /// <summary>The text with the values of its variables.</summary>
    public virtual string ShownText => TextMarkup.Fill(text, vars);

    /// <summary>The size of the text itself.</summary>
    public Vector2 TextSize => Layout.Size;

    /// <summary>True if the text is written from right to left.</summary>
    public bool BeginsAtRight => Layout.BeginsAtRight;

    /// <summary>The area that the letters cover, with outlines and shadows.</summary>
    internal SKRect Area => Layout.Area;

    /// <summary>The text of the layout and its key in the language files.</summary>
    internal (string Key, string Text)? Design { get; set; }

    /// <summary>True if tags in the text are interpreted instead of shown.</summary>
    protected virtual bool HasTags => true;

    private protected TextLayout Layout => layout ??= TextLayout.Create(
        Run.UI.Fonts, TextMarkup.Read(ShownText, HasTags, ColorOf), look, new TextBox(Width, Height, align, fit, lines), FindPicture);

    /// <summary>Shows a text that a change of language does not replace.</summary>
    public void SetText(string? value)
    {
        IsDesignText = false;
        Text = value ?? "";
    }

    public void SetText(object? value) => SetText(Convert.ToString(value, CultureInfo.InvariantCulture));

    /// <summary>Sets a variable of the text. It is kept when the text changes.</summary>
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

    /// <summary>Records the text as a texture, which is cheap to draw at any size and angle.</summary>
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
        // A moving text is drawn from an image. Draw it again in full quality when it has stopped.
        if (picture.Draw(Layout, canvas, Run))
            Redraw();
    }

    /// <summary>Ignores touches if the text has no touch listener.</summary>
    protected internal override UIObject? HitTest(Vector2 point) => IsListening ? base.HitTest(point) : null;

    protected override void OnSizeChanged(Vector2 oldSize)
    {
        if (fit != TextFit.Auto)
            ClearLayout();
    }

    protected virtual void OnTextChanged() { }

    /// <summary>Updates the text layout.</summary>
    protected void Refresh()
    {
        ClearLayout();
        if (IsDisposed)
            return;
        if (fit == TextFit.Auto)
            Size = Layout.Size;
        Group?.OnContentChanged();
    }

    private void ClearLayout()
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
