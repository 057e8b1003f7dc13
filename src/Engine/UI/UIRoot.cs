namespace Quillmoor.Engine;

/// <summary>The stage: 720 design pixels wide, as high as the window shows.</summary>
public sealed class UIRoot : UIComponent
{
    private readonly UITouch touch;
    private readonly List<IMoving> moving = [];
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

    /// <summary>Raised when the player presses Enter in a field.</summary>
    public event Action<UITextInput>? Submitted;

    public UIPackages Packages { get; }

    public TextFonts Fonts { get; }

    /// <summary>The sound of every button that has none of its own.</summary>
    public AudioClip? ButtonSound { get; set; }

    public float ButtonSoundVolume { get; set; } = 1;

    /// <summary>The object that was hit by the last touch, or null for the world.</summary>
    public UIObject? TouchTarget => touch.Target;

    /// <summary>The point of the stage that was pressed last, or null before the first press.</summary>
    public Vector2? LastPress { get; private set; }

    /// <summary>The field that the player writes in.</summary>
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

    /// <summary>A click on the middle of the object would reach it: it is shown, touchable and not covered.</summary>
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

    /// <summary>Plays a sound of the content once, as loud as the buttons.</summary>
    public void PlaySound(string path)
    {
        if (ButtonSoundVolume > 0 && Run.Resources.Load<AudioClip>(path) is { } clip)
            Run.Audio.PlayOnce(clip, ButtonSoundVolume);
    }

    /// <summary>Forgets fonts, theme and layouts that were read, because the content has changed. What is shown stays as it is.</summary>
    public void ReadAnew()
    {
        Fonts.Forget();
        Packages.ReadAnew(Fonts);
    }

    /// <summary>Off while a picture of what stands still is drawn.</summary>
    internal bool CachesImages { get; set; } = true;

    /// <summary>Gives the running touch to one object alone: no other hears its end, and it is no click.</summary>
    internal void TakeTouch(UIObject taker) => touch.TakeOver(taker);

    internal void Submit(UITextInput field) => Submitted?.Invoke(field);

    internal void CancelTouch() => touch.Cancel();

    /// <summary>Calls an object once a frame until it says that it rests.</summary>
    internal void Move(IMoving item)
    {
        if (!moving.Contains(item))
            moving.Add(item);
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
        for (var i = moving.Count - 1; i >= 0; i--)
        {
            var item = moving[i];
            var goesOn = false;
            Run.Guard(() => goesOn = item.MoveOn(Run.Clock.Motion(ignoresTimeScale: true)), item);
            if (!goesOn)
                moving.Remove(item);
        }
    }

    /// <summary>Takes a key when the player writes in a field; no field needs the function keys. Tab leads into the first field that is shown.</summary>
    internal bool Key(InputEvent input)
    {
        if (focused == null && input is { Kind: InputKind.KeyDown, Key: Engine.Key.Tab })
        {
            Descendants.OfType<UITextInput>().FirstOrDefault(CanClick)?.Focus();
            return focused != null;
        }
        if (input is { Kind: InputKind.KeyDown, Key: Engine.Key.Escape } && focused is { IsEdited: false })
        {
            // Until the player has written something, Escape also closes the form.
            Focused = null;
            return false;
        }
        var field = input.Key >= Engine.Key.F1 ? null : focused;
        field?.Key(input);
        return field != null;
    }

    /// <summary>Takes a pointer event; false leaves it to the world.</summary>
    internal bool Pointer(InputEvent input)
    {
        if (input.Kind == InputKind.PointerDown)
            LastPress = FromWindow(input.At);
        return touch.Pointer(input);
    }

    /// <summary>A point of the window as one of the stage.</summary>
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

/// <summary>Something of the stage that moves by itself for a while.</summary>
internal interface IMoving
{
    /// <summary>Moves by some seconds; false when it has come to rest.</summary>
    bool MoveOn(double seconds);
}
