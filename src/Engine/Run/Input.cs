namespace Quillmoor.Engine;

public enum Key
{
    None, Escape, Home, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, PageUp, PageDown, LineStart, LineEnd,
    A, C, V, X, Z, Y, F1, F2, F3, F5, F12,
}

public enum InputKind
{
    PointerDown, PointerMove, PointerUp, Wheel, KeyDown, KeyUp, Text,

    /// <summary>Text that an input method has not confirmed yet.</summary>
    Composing,
}

/// <summary>An input event. The position is in pixels of the window.</summary>
public readonly record struct InputEvent(
    InputKind Kind, Vector2 At = default, float Wheel = 0, Key Key = Key.None, string Text = "", bool Shift = false, bool Control = false, int Clicks = 1);

/// <summary>Distributes pointer and key events. The UI handles a press before the board does.</summary>
public sealed class Input(GameRun run)
{
    private readonly Queue<InputEvent> waiting = new();
    private readonly HashSet<Key> held = [];
    private readonly HashSet<Key> wentDown = [];

    /// <summary>Called before each event. Returns true to discard the event.</summary>
    public Func<InputEvent, bool>? Filter { get; set; }

    /// <summary>Enables pointer input. Disabling it releases a pressed pointer without a click.</summary>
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

    /// <summary>Returns true if the key was pressed in this frame and no text field has used it.</summary>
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
        // The release of the previous press was lost.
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
