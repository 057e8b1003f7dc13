namespace Quillmoor.Engine;

/// <summary>The root of all UI objects. It is 720 design pixels wide. Its height depends on the window.</summary>
public sealed class UIRoot : UIComponent
{
    private readonly UITouch touch;
    private readonly List<IUpdating> updating = [];
    private UITextInput? focused;

    internal UIRoot(GameRun run)
    {
        Name = "Stage";
        Opaque = false;
        touch = new UITouch(this);
        Fonts = new TextFonts(run);
        Packages = new UIPackages(run, Fonts);
        FitScreen();
    }

    /// <summary>Raised when the player presses Enter in an input field.</summary>
    public event Action<UITextInput>? Submitted;

    public UIPackages Packages { get; }

    public TextFonts Fonts { get; }

    /// <summary>The default click sound of buttons.</summary>
    public AudioClip? ButtonSound { get; set; }

    public float ButtonSoundVolume { get; set; } = 1;

    /// <summary>The object that the last touch has hit, or null if no UI object was hit.</summary>
    public UIObject? TouchTarget => touch.Target;

    /// <summary>The stage position of the last press, or null before the first one.</summary>
    public Vector2? LastPress { get; private set; }

    /// <summary>The input field with the keyboard focus.</summary>
    public UITextInput? Focused
    {
        get => focused;
        set
        {
            if (focused == value)
                return;
            var before = focused;
            focused = value;
            before?.ShowFocus();
            focused?.ShowFocus();
            if (focused == null)
                Run.Host.SetTextInput(false, default);
        }
    }

    /// <summary>Returns true if a click on the object's centre reaches it.</summary>
    public bool CanClick(UIObject item) => Run.Input.Enabled && HitTest(item.LocalToRoot(item.Size / 2)) == item;

    /// <summary>Returns true if a click on the object's centre reaches it, a part of it, or an object that contains it.</summary>
    public bool CanTouch(UIObject item)
    {
        if (HitTest(item.LocalToRoot(item.Size / 2)) is not { } hit)
            return false;
        for (var part = item; part != hit && part != null; part = part.Parent)
        {
            if (!part.Touchable)
                return false;
        }
        return hit.IsWithin(item) || item.IsWithin(hit);
    }

    /// <summary>Plays a sound file once at the volume of the buttons.</summary>
    public void PlaySound(string path)
    {
        if (ButtonSoundVolume > 0 && Run.Resources.Load<AudioClip>(path) is { } clip)
            Run.Audio.PlayOnce(clip, ButtonSoundVolume);
    }

    /// <summary>Reloads fonts, theme and layouts after the content has changed. Existing objects stay as they are.</summary>
    public void Reload()
    {
        Fonts.Forget();
        Packages.Reload(Fonts);
    }

    /// <summary>True if unchanged objects may be drawn from cached images.</summary>
    internal bool CachesImages { get; set; } = true;

    /// <summary>Sends the rest of the current touch only to one object. The touch no longer counts as a click.</summary>
    internal void TakeTouch(UIObject taker) => touch.TakeOver(taker);

    internal void Submit(UITextInput field) => Submitted?.Invoke(field);

    internal void CancelTouch() => touch.Cancel();

    /// <summary>Updates an object in every frame until its <see cref="IUpdating.Update"/> returns false.</summary>
    internal void StartUpdating(IUpdating item)
    {
        if (!updating.Contains(item))
            updating.Add(item);
    }

    internal void DrawAll(SKCanvas canvas)
    {
        var screen = Run.Screen;
        canvas.Save();
        canvas.Translate(screen.Left, screen.Top);
        canvas.Scale(screen.Scale);
        Draw(canvas);
        canvas.Restore();
    }

    internal void Update()
    {
        Run.Guard(static stage => stage.FitScreen(), this, Name);
        touch.Update();
        for (var i = updating.Count - 1; i >= 0; i--)
        {
            var item = updating[i];
            var goesOn = false;
            Run.Guard(() => goesOn = item.Update(Run.Clock.Motion(ignoresTimeScale: true)), item);
            if (!goesOn)
                updating.Remove(item);
        }
    }

    /// <summary>
    /// Sends a key to the focused input field, except function keys. If no field has the focus, Tab selects the first one. Returns false if the key
    /// was not used.
    /// </summary>
    internal bool Key(InputEvent input)
    {
        if (focused == null && input is { Kind: InputKind.KeyDown, Key: Engine.Key.Tab })
        {
            Descendants.OfType<UITextInput>().FirstOrDefault(CanClick)?.Focus();
            return focused != null;
        }
        if (input is { Kind: InputKind.KeyDown, Key: Engine.Key.Escape } && focused is { IsEdited: false })
        {
            // Escape also closes the form, unless the player has written something.
            Focused = null;
            return false;
        }
        var field = input.Key >= Engine.Key.F1 ? null : focused;
        field?.Key(input);
        return field != null;
    }

    /// <summary>Handles a pointer event. Returns false if it belongs to the world.</summary>
    internal bool Pointer(InputEvent input)
    {
        if (input.Kind == InputKind.PointerDown)
            LastPress = FromWindow(input.At);
        return touch.Pointer(input);
    }

    /// <summary>Converts window coordinates to stage coordinates.</summary>
    internal Vector2 FromWindow(Vector2 at)
    {
        var screen = Run.Screen;
        return new Vector2(at.X - screen.Left, at.Y - screen.Top) / screen.Scale;
    }

    private void FitScreen()
    {
        var screen = Run.Screen;
        SetSize(Screen.DesignWidth, screen.Height / screen.Scale);
    }
}

/// <summary>An object that needs an update in every frame for some time.</summary>
internal interface IUpdating
{
    /// <summary>Advances the object by some seconds. Returns false if no further updates are needed.</summary>
    bool Update(double seconds);
}
