namespace Quillmoor.Engine;

public enum Key
{
    None, Escape, Home, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, PageUp, PageDown, LineStart, LineEnd,
    A, C, V, X, Z, Y, F1, F2, F3, F5, F12,
}

public enum InputKind
{
    PointerDown, PointerMove, PointerUp, Wheel, KeyDown, KeyUp, Text,

    /// <summary>Letters that an input method still puts together.</summary>
    Composing,
}

/// <summary>One event of the window. The place is in pixels of the window.</summary>
public readonly record struct InputEvent(
    InputKind Kind, Vector2 At = default, float Wheel = 0, Key Key = Key.None, string Text = "", bool Shift = false, bool Control = false, int Clicks = 1);

/// <summary>Pointer and keys. The UI takes a press first, then the board.</summary>
public sealed class Input(GameRun run)
{
    private readonly Queue<InputEvent> waiting = new();
    private readonly HashSet<Key> held = [];
    private readonly HashSet<Key> wentDown = [];

    /// <summary>Sees every event before the game does; true takes it away.</summary>
    public Func<InputEvent, bool>? Filter { get; set; }

    /// <summary>Switches all pointer input off and on. What is pressed is let go without a click.</summary>
    public bool Enabled
    {
        get;
        set
        {
            field = value;
            if (!value)
                LetGo();
        }
    } = true;

    public Vector2 Pointer { get; private set; }

    public bool IsPointerDown { get; private set; }

    public PointerSystem World { get; } = new(run);

    /// <summary>The key went down in this frame, and no text field took it.</summary>
    public bool WentDown(Key key) => wentDown.Contains(key);

    public void Add(InputEvent input) => waiting.Enqueue(input);

    internal void Deliver()
    {
        wentDown.Clear();
        while (waiting.TryDequeue(out var input))
            run.Guard(static next => next.To.Deliver(next.Input), (To: this, Input: input), nameof(Input));
        run.Guard(static world => world.Update(), World, nameof(PointerSystem));
    }

    private void Deliver(InputEvent input)
    {
        Pointer = input.Kind <= InputKind.Wheel ? input.At : Pointer;
        if (Filter?.Invoke(input) == true)
            return;
        switch (input.Kind)
        {
            case InputKind.KeyDown:
                if (held.Add(input.Key) & !run.UI.Key(input))
                    wentDown.Add(input.Key);
                return;
            case InputKind.KeyUp:
                held.Remove(input.Key);
                return;
            case InputKind.Text or InputKind.Composing:
                run.UI.Key(input);
                return;
        }
        // The end of the touch before was lost.
        if (input.Kind == InputKind.PointerDown && IsPointerDown)
            LetGo();
        if (input.Kind != InputKind.PointerMove && input.Kind != InputKind.Wheel)
            IsPointerDown = input.Kind == InputKind.PointerDown;
        if (!Enabled)
            return;
        if (!run.UI.Pointer(input))
            World.Pointer(input);
    }

    private void LetGo()
    {
        run.UI.CancelTouch();
        World.Cancel();
    }
}
