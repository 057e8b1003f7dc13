namespace Quillmoor.Engine;

/// <summary>The stage: 720 design pixels wide, as high as the window shows.</summary>
public sealed class UIRoot : UIComponent
{
    private UIObject? pressed;
    private UIObject? captured;

    internal UIRoot(GameRun run)
    {
        Name = "Stage";
        Opaque = false;
        Fonts = new TextFonts(run);
        Packages = new UIPackages(run, Fonts);
        FitScreen();
    }

    public UIPackages Packages { get; }

    public TextFonts Fonts { get; }

    /// <summary>The sound of every button that has none of its own.</summary>
    public AudioClip? ButtonSound { get; set; }

    public float ButtonSoundVolume { get; set; } = 1;

    /// <summary>The object that was hit by the last touch, or null for the world.</summary>
    public UIObject? TouchTarget { get; private set; }

    internal void DrawAll(SKCanvas canvas)
    {
        var screen = Run.Screen;
        canvas.Save();
        canvas.Translate(screen.Left, screen.Top);
        canvas.ClipRect(new SKRect(0, 0, screen.Width, screen.Height));
        canvas.Scale(screen.Scale);
        Draw(canvas);
        canvas.Restore();
    }

    internal void Update() => FitScreen();

    internal void Key(InputEvent input) { }

    /// <summary>Takes a pointer event; false leaves it to the world.</summary>
    internal bool Pointer(InputEvent input)
    {
        var screen = Run.Screen;
        var at = new Vector2(input.At.X - screen.Left, input.At.Y - screen.Top) / screen.Scale;
        var hit = HitTest(at);
        switch (input.Kind)
        {
            case InputKind.PointerDown:
                TouchTarget = pressed = hit;
                captured = Send(hit, at, input, static (item, touch) => item.OnTouchBegin(touch));
                return hit != null;
            case InputKind.PointerMove:
                if (captured != null || pressed != null)
                    Send(captured ?? hit, at, input, static (item, touch) => item.OnTouchMove(touch));
                return pressed != null;
            case InputKind.PointerUp:
                var began = pressed;
                Send(captured ?? hit, at, input, static (item, touch) => item.OnTouchEnd(touch));
                if (began != null && hit == began)
                    Send(hit, at, input, static (item, touch) => item.OnClicked(touch));
                pressed = captured = null;
                return began != null;
            default:
                return hit != null;
        }
    }

    private UIObject? Send(UIObject? target, Vector2 at, InputEvent input, Action<UIObject, UIEvent> call)
    {
        if (target == null)
            return null;
        var touch = new UIEvent { Target = target, Position = at, ClickCount = input.Clicks, Wheel = input.Wheel };
        for (var item = target; item != null && !touch.IsStopped; item = item.Parent)
        {
            touch.Sender = item;
            var receiver = item;
            Run.Guard(() => call(receiver, touch), receiver.ToString());
            if (touch.IsCaptured)
                return receiver;
        }
        return null;
    }

    private void FitScreen()
    {
        var screen = Run.Screen;
        SetSize(Screen.DesignWidth, screen.Height / screen.Scale);
    }
}
