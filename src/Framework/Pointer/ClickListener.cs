/*
 * Turns the pointer events of a world object into clicks, double clicks and long presses. A Down
 * event stores the clock time, and OnUpdate compares it with the clock in each frame until the
 * press counts as long. Up and Click then read the flag that OnUpdate left behind.
 */
namespace Quillmoor;

/// <summary>Reports clicks, double clicks and long presses. If `OnLongPress` is set, a long press does not count as a click.</summary>
public sealed class ClickListener()
    : PointerListener(PointerKind.Enter, PointerKind.Exit, PointerKind.Down, PointerKind.Up, PointerKind.Click)
{
    private double pressTime;

    public ref Action<PointerEvent>? OnPointerEnter => ref Slot(PointerKind.Enter);

    public ref Action<PointerEvent>? OnPointerExit => ref Slot(PointerKind.Exit);

    public Action<PointerEvent>? OnDblClick { get; set; }

    /// <summary>Called once, while the pointer is still down.</summary>
    public Action<SceneObject>? OnLongPress { get; set; }

    public Action<PointerEvent>? OnLongPressUp { get; set; }

    public double LongPressDuration { get; set; } = 1;

    public bool IsPressed { get; private set; }

    public bool IsLongPressed { get; private set; }

    public override void OnPointer(PointerKind kind, PointerEvent pointer)
    {
        // Clicks bypass the base method, which would call the click slot even after a long press.
        if (kind == PointerKind.Click)
        {
            Click(pointer);
            return;
        }
        base.OnPointer(kind, pointer);
        switch (kind)
        {
            case PointerKind.Down:
                (IsPressed, IsLongPressed, pressTime) = (true, false, Run.Clock.Time);
                break;
            case PointerKind.Up:
                // IsLongPressed stays set here, so that a Click after this event can still see it.
                // The next Down resets it.
                IsPressed = false;
                if (IsLongPressed)
                    OnLongPressUp?.Invoke(pointer);
                break;
            case PointerKind.Exit:
                IsPressed = IsLongPressed = false;
                break;
        }
    }

    public override void ClearAllEvent()
    {
        base.ClearAllEvent();
        OnDblClick = OnLongPressUp = null;
        OnLongPress = null;
    }

    protected override void OnDisable() => IsPressed = IsLongPressed = false;

    protected override void OnUpdate()
    {
        // The IsLongPressed test limits the callback to one per press. With a duration of 1, a
        // press at 10.0 is reported in the first frame at 11.0 or later.
        if (!IsPressed || IsLongPressed || Run.Clock.Time - pressTime < LongPressDuration)
            return;
        IsLongPressed = true;
        OnLongPress?.Invoke(Object);
    }

    private void Click(PointerEvent pointer)
    {
        if (pointer.ClickCount == 2)
            OnDblClick?.Invoke(pointer);
        // IsLongPressed is also set without a handler, so the null test lets a slow press count as
        // a click. A double click gets here too and raises both events.
        if (OnLongPress == null || !IsLongPressed)
            OnClick?.Invoke(pointer);
    }
}
