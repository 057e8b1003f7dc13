namespace Quillmoor.Engine;

/// <summary>Follows the pointer: who was pressed, who listens to the rest of the touch, and what becomes a click.</summary>
internal sealed class UITouch(UIRoot stage)
{
    private readonly List<UIObject> captors = [];
    private UIObject? pressed;
    private double pressedAt;
    private Vector2 pointer;
    private bool isTaken;
    private CursorKind cursor;

    /// <summary>What the last press hit.</summary>
    public UIObject? Target { get; private set; }

    public bool Pointer(InputEvent input)
    {
        var at = stage.FromWindow(input.At);
        var hit = stage.HitTest(pointer = at);
        switch (input.Kind)
        {
            case InputKind.PointerDown when IsLeftover(hit, input):
                return true;
            case InputKind.PointerDown:
                Press(hit, at, input);
                return hit != null;
            case InputKind.PointerMove:
                ShowCursor(hit);
                if (pressed == null)
                    return false;
                SendToAll(hit, at, input, static (item, touch) => item.OnTouchMove(touch));
                return true;
            case InputKind.PointerUp:
                return Release(hit, at, input);
            default:
                if (hit != null)
                    Send(hit, at, input, static (item, touch) => item.OnWheel(touch));
                return hit != null;
        }
    }

    /// <summary>Lets go of what is pressed; nobody hears of a click.</summary>
    public void Cancel()
    {
        TakeOver(null);
        pressed = null;
    }

    public void TakeOver(UIObject? taker)
    {
        isTaken = true;
        foreach (var captor in captors.ToArray())
        {
            // Taken out first: whoever hears of it may cancel as well.
            if (captor != taker && captors.Remove(captor))
                captor.OnTouchCancelled();
        }
    }

    /// <summary>The hand goes with the button that it was on, also when the pointer rests.</summary>
    public void Update()
    {
        if (cursor != CursorKind.Arrow)
            ShowCursor(stage.HitTest(pointer));
    }

    /// <summary>The rest of a double click belongs to what took the first click. What appears there meanwhile was not meant.</summary>
    private bool IsLeftover(UIObject? hit, InputEvent input) =>
        input.Clicks > 1 && Target != hit && stage.Run.Clock.RealTime - pressedAt < UIEvent.DoubleClickSeconds;

    private void Press(UIObject? hit, Vector2 at, InputEvent input)
    {
        Target = pressed = hit;
        pressedAt = stage.Run.Clock.RealTime;
        isTaken = false;
        if (hit is not UITextInput)
            stage.Focused = null;
        if (hit != null)
            Send(hit, at, input, static (item, touch) => item.OnTouchBegin(touch));
        // Whoever heard of it may have had it cancelled, before others captured it.
        if (pressed == null)
            TakeOver(null);
    }

    private bool Release(UIObject? hit, Vector2 at, InputEvent input)
    {
        if (pressed == null)
            return false;
        var (began, wasTaken) = (pressed, isTaken);
        SendToAll(hit, at, input, static (item, touch) => item.OnTouchEnd(touch));
        pressed = null;
        captors.Clear();
        if (!wasTaken && !isTaken && CommonAbove(began, hit) is { } clicked && clicked != stage)
            Send(clicked, at, input, static (item, touch) => item.OnClicked(touch));
        return true;
    }

    /// <summary>Those who captured the touch hear of it wherever the pointer is, the others only while it is on them.</summary>
    private void SendToAll(UIObject? hit, Vector2 at, InputEvent input, Action<UIObject, UIEvent> call)
    {
        var listening = captors.ToArray();
        foreach (var captor in listening)
        {
            if (!captor.IsDisposed && captors.Contains(captor))
                Call(captor, new UIEvent { Target = pressed!, Position = at, ClickCount = input.Clicks }, call);
        }
        if (hit != null && !isTaken)
            Send(hit, at, input, call, except: listening);
    }

    private void Send(UIObject target, Vector2 at, InputEvent input, Action<UIObject, UIEvent> call, UIObject[]? except = null)
    {
        var touch = new UIEvent { Target = target, Position = at, ClickCount = input.Clicks, Wheel = input.Wheel };
        for (var item = target; item != null && !touch.IsStopped; item = item.Parent)
        {
            if (except != null && except.Contains(item))
                continue;
            touch.IsCaptured = false;
            Call(item, touch, call);
            if (touch.IsCaptured && !captors.Contains(item))
                captors.Add(item);
        }
    }

    private void Call(UIObject item, UIEvent touch, Action<UIObject, UIEvent> call)
    {
        touch.Sender = item;
        stage.Run.Guard(() => call(item, touch), item);
    }

    /// <summary>A press on one part of a button and a release on another is a click on the button.</summary>
    private static UIObject? CommonAbove(UIObject began, UIObject? ended)
    {
        var item = ended;
        while (item != null && !began.IsWithin(item))
            item = item.Parent;
        return item;
    }

    private void ShowCursor(UIObject? hit)
    {
        var kind = hit switch
        {
            UITextInput => CursorKind.Text,
            UIButton => CursorKind.Hand,
            _ => CursorKind.Arrow,
        };
        if (kind == cursor)
            return;
        cursor = kind;
        stage.Run.Host.SetCursor(kind);
    }
}
