namespace Quillmoor.Engine;

/// <summary>Turns pointer events into touch events and clicks, and sends them to the objects.</summary>
internal sealed class UITouch(UIRoot stage)
{
    private readonly List<UIObject> captors = [];
    private UIObject? pressed;
    private double pressedAt;
    private Vector2 pointer;
    private bool isTaken;
    private CursorKind cursor;

    /// <summary>The object that the last press has hit.</summary>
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

    /// <summary>Cancels the current touch without a click.</summary>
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
            // Remove the object first, because its handler may call this method again.
            if (captor != taker && captors.Remove(captor))
                captor.OnTouchCancelled();
        }
    }

    /// <summary>Updates the cursor when the object under a resting pointer has moved or disappeared.</summary>
    public void Update()
    {
        if (cursor != CursorKind.Arrow)
            ShowCursor(stage.HitTest(pointer));
    }

    /// <summary>
    /// Returns true for the second click of a double click if it hits another object than the first. The player did not aim at that object.
    /// </summary>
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
        // A handler has cancelled the touch. Release the objects that captured it afterwards.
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

    /// <summary>Sends an event to all objects that have captured the touch, and to the object under the pointer.</summary>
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

    /// <summary>
    /// Returns the nearest common parent of two objects. A press and release on different parts of a button are a click on the button.
    /// </summary>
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
