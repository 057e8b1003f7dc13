/*
 * Lets the player edit one line of text by keyboard, pointer, clipboard and input method. Key and
 * the touch handlers turn input into calls of Select, Compose, Write and Replace. Each edit by the
 * player ends in Replace, which stores the text, moves the caret and raises TextChanged. Letters
 * that are still being composed stay outside Text and appear only through ShownText. Run.UI holds
 * the focus, which decides whether the caret blinks and the selection is drawn.
 */
using System.Text.RegularExpressions;

namespace Quillmoor.Engine;

/// <summary>An input field.</summary>
public class UITextInput : UIText, IUpdating
{
    private const double BlinkTime = 0.5;
    private string prompt = "", restrict = "", composing = "";
    private bool isPassword, isCaretShown;
    /// <summary>
    /// Both are indexes into Text from 0 to its length. The selection lies between them in either
    /// order, and equal values mean that nothing is selected.
    /// </summary>
    private int caret, anchor;
    private double blink;
    /// <summary>
    /// Draw shifts the content left by this distance and CharacterAt adds it back, so both must use
    /// the same value.
    /// </summary>
    private float scrolled;
    private Regex? refused;
    private TextLayout? promptLayout;

    /// <summary>Raised when the player has changed the text, but not when code sets it.</summary>
    public event Action? TextChanged;

    /// <summary>A hint that is shown while the field is empty.</summary>
    public string Prompt
    {
        get => prompt;
        set
        {
            if (Set(ref prompt, value ?? ""))
                ClearPrompt();
        }
    }

    /// <summary>
    /// Counted in UTF-16 units and applied in Write. Zero or less means no limit.
    /// </summary>
    public int MaxLength { get; set; }

    /// <summary>The allowed characters as the content of a regular expression class, for example "0-9". Empty allows all.</summary>
    public string Restrict
    {
        get => restrict;
        set
        {
            restrict = value ?? "";
            // The class is negated because Write deletes what matches: "0-9" becomes "[^0-9]" and
            // turns "a1b2" into "12". An invalid class throws here, not while the player types.
            refused = restrict.Length == 0 ? null : new Regex($"[^{restrict}]", RegexOptions.CultureInvariant);
        }
    }

    public bool IsPassword
    {
        get => isPassword;
        set
        {
            isPassword = value;
            Refresh();
        }
    }

    public bool HasFocus => Run.UI.Focused == this;

    /// <summary>True if the player has changed the text since the field got the focus.</summary>
    internal bool IsEdited { get; private set; }

    protected override bool HasTags => false;

    /// <summary>
    /// One dot per UTF-16 unit keeps the indexes of a password equal to those of Text. The caret is
    /// limited because Insert throws if Text has become shorter than the caret position.
    /// </summary>
    public override string ShownText => (isPassword ? new string('•', Text.Length) : Text).Insert(Math.Min(caret, Text.Length), composing);

    private (int Start, int End) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    /// <summary>Gives the field the keyboard focus and moves the caret to the end.</summary>
    public void Focus()
    {
        Run.UI.Focused = this;
        Select(Text.Length, Text.Length);
    }

    public bool Update(double seconds)
    {
        if (!HasFocus)
            return false;
        blink += seconds;
        // The caret is visible in the first half of each one-second cycle: at 0.7 it is hidden, at
        // 1.2 it is shown again. Redraws only when that state flips.
        if (isCaretShown == (blink % (BlinkTime * 2) < BlinkTime))
            return true;
        isCaretShown = !isCaretShown;
        Redraw();
        return true;
    }

    public override void Dispose()
    {
        if (HasFocus)
            Run.UI.Focused = null;
        ClearPrompt();
        base.Dispose();
    }

    protected internal override void OnRemoved()
    {
        if (HasFocus)
            Run.UI.Focused = null;
        base.OnRemoved();
    }

    internal void ShowFocus()
    {
        IsEdited = false;
        Compose("");
        // Without the focus the selection collapses to the caret.
        Select(caret, HasFocus ? anchor : caret);
        if (HasFocus)
            Run.UI.StartUpdating(this);
    }

    internal void Key(InputEvent input)
    {
        if (input.Kind is InputKind.Text or InputKind.Composing)
        {
            // Committed text first clears the composed letters, otherwise they would be shown next
            // to the text that Write inserts.
            Compose(input.Kind == InputKind.Composing ? input.Text : "");
            if (input.Kind == InputKind.Text)
                Write(input.Text);
            return;
        }
        var (start, end) = Selection;
        switch (input.Key)
        {
            // An arrow key without Shift leaves a selection at its edge instead of stepping. This
            // case must stay above the plain arrow cases, which would match first.
            case Engine.Key.Left or Engine.Key.Right when start != end && !input.Shift:
                Select(input.Key == Engine.Key.Left ? start : end, null);
                break;
            case Engine.Key.Left:
                Select(Step(caret, -1, input.Control), input.Shift ? anchor : null);
                break;
            case Engine.Key.Right:
                Select(Step(caret, 1, input.Control), input.Shift ? anchor : null);
                break;
            case Engine.Key.LineStart or Engine.Key.Home or Engine.Key.Up:
                Select(0, input.Shift ? anchor : null);
                break;
            case Engine.Key.LineEnd or Engine.Key.Down:
                Select(Text.Length, input.Shift ? anchor : null);
                break;
            case Engine.Key.Backspace:
                // At the start of the text, Step returns 0 and Replace sees no difference, so no
                // event is raised.
                Replace(start == end ? Step(caret, -1, input.Control) : start, end, "");
                break;
            case Engine.Key.Delete:
                Replace(start, start == end ? Step(caret, 1, input.Control) : end, "");
                break;
            case Engine.Key.Enter:
                Run.UI.Submit(this);
                break;
            case Engine.Key.Tab:
                FocusNext(input.Shift ? -1 : 1);
                break;
            case Engine.Key.Escape:
                Run.UI.Focused = null;
                break;
            case Engine.Key.A when input.Control:
                Select(Text.Length, 0);
                break;
            case Engine.Key.V when input.Control:
                Write(Run.Host.Clipboard);
                break;
            // The condition covers both keys, so a password is not copied or cut.
            case Engine.Key.C or Engine.Key.X when input.Control && start != end && !isPassword:
                Run.Host.Clipboard = Text[start..end];
                if (input.Key == Engine.Key.X)
                    Replace(start, end, "");
                break;
        }
    }

    protected internal override UIObject? HitTest(Vector2 point) => point.X >= 0 && point.Y >= 0 && point.X < Width && point.Y < Height ? this : null;

    protected internal override void OnTouchBegin(UIEvent touch)
    {
        base.OnTouchBegin(touch);
        // A captured touch keeps sending moves to this field after the pointer has left it, so a
        // selection can be dragged past the edge.
        touch.IsCaptured = true;
        Run.UI.Focused = this;
        var at = CharacterAt(touch);
        if (touch.ClickCount > 1)
            Select(Text.Length, 0);
        else
            Select(at, at);
    }

    protected internal override void OnTouchMove(UIEvent touch)
    {
        base.OnTouchMove(touch);
        // Moves during a double click are ignored, because they would shrink the selection of the
        // whole text.
        if (HasFocus && touch.ClickCount <= 1)
            Select(CharacterAt(touch), anchor);
    }

    internal override bool IsOnePicture => false;

    protected internal override void Draw(SKCanvas canvas)
    {
        canvas.Save();
        // Clip before translating, so that the clip area stays on the field while the text
        // scrolls. The margin of 2 leaves room for the caret at the edges.
        canvas.ClipRect(new SKRect(-2, -Height, Width + 2, Height * 2));
        canvas.Translate(-scrolled, 0);
        if (HasFocus)
            DrawSelection(canvas);
        if (Text.Length + composing.Length == 0)
            PromptLayout.Draw(canvas);
        base.Draw(canvas);
        canvas.Restore();
    }

    protected override void OnTextChanged()
    {
        (caret, anchor) = (Math.Min(caret, Text.Length), Math.Min(anchor, Text.Length));
        KeepCaretInView();
    }

    protected override void OnSizeChanged(Vector2 oldSize)
    {
        base.OnSizeChanged(oldSize);
        // The prompt was laid out for the old width and height.
        ClearPrompt();
    }

    private TextLayout PromptLayout => promptLayout ??= TextLayout.Create(
        Run.UI.Fonts,
        TextMarkup.Read(prompt, true, Run.UI.Packages.Theme.Color),
        Look with { Color = Look.Color.WithAlpha((byte)(Look.Color.Alpha * 0.45f)) },
        new TextBox(Width, Height, Align, TextFit.Shrink),
        static _ => null);

    private void ClearPrompt()
    {
        promptLayout?.Dispose();
        promptLayout = null;
    }

    private void DrawSelection(SKCanvas canvas)
    {
        var (start, end) = Selection;
        using var paint = new SKPaint { Color = Look.Color.WithAlpha(70) };
        var (from, to) = (Layout.CaretAt(start), Layout.CaretAt(end));
        if (composing.Length > 0)
            canvas.DrawLine(Layout.CaretAt(caret).Left, from.Bottom - 2, Layout.CaretAt(caret + composing.Length).Left, from.Bottom - 2, paint);
        else if (start != end)
            canvas.DrawRect(new SKRect(Math.Min(from.Left, to.Left), from.Top, Math.Max(from.Left, to.Left), from.Bottom), paint);
        if (!isCaretShown)
            return;
        var at = Layout.CaretAt(caret + composing.Length);
        (paint.Color, paint.StrokeWidth) = (Look.Color, 3);
        canvas.DrawLine(at.Left, at.Top + 2, at.Left, at.Bottom - 2, paint);
    }

    /// <summary>Moves the focus to the next or previous field of the same component.</summary>
    private void FocusNext(int step)
    {
        // This field is kept even if it can't be clicked, so IndexOf finds it.
        var fields = Parent!.Children.OfType<UITextInput>().Where(field => field == this || Run.UI.CanClick(field)).ToList();
        // Adding the count avoids a negative index: with three fields, one step back from 0 gives
        // (0 - 1 + 3) % 3 = 2.
        fields[(fields.IndexOf(this) + step + fields.Count) % fields.Count].Focus();
    }

    private int CharacterAt(UIEvent touch) => Layout.CharacterAt(RootToLocal(touch.Position) + new Vector2(scrolled, 0));

    /// <summary>Moves the caret. Selects the text from <paramref name="from"/> to the caret, or nothing if it is null.</summary>
    private void Select(int at, int? from)
    {
        // Set the caret first, because the anchor falls back to its clamped value.
        caret = Math.Clamp(at, 0, Text.Length);
        anchor = Math.Clamp(from ?? caret, 0, Text.Length);
        (blink, isCaretShown) = (0, true);
        KeepCaretInView();
        Redraw();
        if (!HasFocus)
            return;
        var screen = Run.Screen;
        var corner = new Vector2(screen.Left, screen.Top);
        // Converts the field's corners to the host's coordinates: with scale 2 and screen corner
        // (5, 0), root point (10, 20) becomes (25, 40).
        var (low, high) = (LocalToRoot(Vector2.Zero) * screen.Scale + corner, LocalToRoot(Size) * screen.Scale + corner);
        Run.Host.SetTextInput(true, new SKRect(low.X, low.Y, high.X, high.Y));
    }

    private void KeepCaretInView()
    {
        if (Fit != TextFit.None)
            return;
        var x = Layout.CaretAt(caret).Left;
        // Scrolls only as far as needed. With width 100 and a longer text, a caret at 150 moves
        // the scroll from 0 to 54; a caret at 30 then moves it back to 30.
        scrolled = Layout.Size.X <= Width ? 0 : Math.Max(0, Math.Min(Math.Max(scrolled, x - Width + 4), x));
    }

    /// <summary>Shows characters that an input method is still composing.</summary>
    private void Compose(string letters)
    {
        if (letters == composing)
            return;
        // The first composed letters replace the selection as a normal edit, which raises
        // TextChanged before they are committed.
        if (letters.Length > 0 && caret != anchor)
            Replace(Selection.Start, Selection.End, "");
        composing = letters;
        Refresh();
    }

    private int Step(int from, int way, bool word)
    {
        var at = from;
        // Moves at least once, then on past the second half of a surrogate pair. By word, it stops
        // where a non-space follows a space: in "ab cd", going back from 5 ends at 3.
        do
            at += way;
        while (at > 0 && at < Text.Length && (char.IsLowSurrogate(Text[at]) || word && !(Text[at] != ' ' && Text[at - 1] == ' ')));
        return Math.Clamp(at, 0, Text.Length);
    }

    private void Write(string text)
    {
        var (start, end) = Selection;
        // Line breaks become spaces before control characters are dropped, otherwise the words
        // around them would join.
        text = string.Concat(text.ReplaceLineEndings(" ").Where(static c => !char.IsControl(c)));
        text = refused?.Replace(text, "") ?? text;
        if (MaxLength > 0)
        {
            // The selection counts as free room because it is replaced: limit 10, length 9 and 3
            // selected leave 4.
            var room = Math.Max(0, MaxLength - Text.Length + end - start);
            // Cuts one unit earlier if the limit would split a surrogate pair.
            text = text.Length <= room ? text : text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
        }
        if (text.Length > 0)
            Replace(start, end, text);
    }

    private void Replace(int start, int end, string text)
    {
        var next = string.Concat(Text.AsSpan(0, start), text, Text.AsSpan(end));
        if (next == Text)
            return;
        // Store the text before Select, which clamps to the new length. The event comes last, so
        // handlers see the final text and caret.
        CodeText = next;
        Select(start + text.Length, null);
        IsEdited = true;
        TextChanged?.Invoke();
    }
}
