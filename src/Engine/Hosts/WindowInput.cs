/*
 * Turns SDL events into InputEvents in window pixels and adds them to the shared Input. Handle
 * takes one event at a time. Mouse motion only overwrites a waiting position, which goes out
 * before the next event of another type or when FlushMove is called. The caller therefore has to
 * call FlushMove after a batch of events, or the last move stays waiting. Left button events pass
 * through IsEcho, which remembers the last accepted release and drops a press that follows too
 * soon, together with its release.
 */
using SDL;

namespace Quillmoor.Engine;

/// <summary>Translates mouse and keyboard events of SDL.</summary>
internal sealed class WindowInput(Input input)
{
    /// <summary>
    /// Several key codes may share one Key, such as both Enter keys. Handle drops a key that is
    /// missing here, so a new shortcut needs an entry. The Home key of a keyboard becomes
    /// LineStart, while Key.Home comes from the AC_HOME code.
    /// </summary>
    private static readonly Dictionary<SDL_Keycode, Key> Keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape,
        [SDL_Keycode.SDLK_AC_BACK] = Key.Escape,
        [SDL_Keycode.SDLK_AC_HOME] = Key.Home,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter,
        [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
        [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_SPACE] = Key.Space,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
        [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_LEFT] = Key.Left,
        [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_UP] = Key.Up,
        [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp,
        [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
        [SDL_Keycode.SDLK_HOME] = Key.LineStart,
        [SDL_Keycode.SDLK_END] = Key.LineEnd,
        [SDL_Keycode.SDLK_A] = Key.A,
        [SDL_Keycode.SDLK_C] = Key.C,
        [SDL_Keycode.SDLK_V] = Key.V,
        [SDL_Keycode.SDLK_X] = Key.X,
        [SDL_Keycode.SDLK_Z] = Key.Z,
        [SDL_Keycode.SDLK_Y] = Key.Y,
        [SDL_Keycode.SDLK_F1] = Key.F1,
        [SDL_Keycode.SDLK_F2] = Key.F2,
        [SDL_Keycode.SDLK_F3] = Key.F3,
        [SDL_Keycode.SDLK_F5] = Key.F5,
        [SDL_Keycode.SDLK_F12] = Key.F12,
    };

    /// <summary>Some window managers send a quick click twice. No player clicks again within this time, in nanoseconds.</summary>
    private const ulong EchoTime = 20_000_000;

    private static readonly Vector2 Outside = new(-1, -1);
    private static readonly bool IsMac = OperatingSystem.IsMacOS();
    private Vector2? moved;
    /// <summary>
    /// Timestamp of the last accepted left release, in nanoseconds. It is 0 until the first one,
    /// which IsEcho takes as nothing to compare with.
    /// </summary>
    private ulong releasedAt;
    /// <summary>
    /// Set by a press and kept until its release, so that both are dropped or both are passed on.
    /// </summary>
    private bool isEcho;

    /// <summary>Pixels per unit of the window system.</summary>
    public float Density { get; set; } = 1;

    public void Handle(in SDL_Event e)
    {
        if (e.Type == SDL_EventType.SDL_EVENT_MOUSE_MOTION)
        {
            moved = new Vector2(e.motion.x, e.motion.y) * Density;
            return;
        }
        // The waiting move must go first, so that a press or wheel event comes after the move that
        // led to it.
        FlushMove();
        switch (e.Type)
        {
            // IsEcho changes state, so it stands last in the condition: other buttons never reach
            // it and cannot disturb the timing of the left one.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT && !IsEcho(e.button):
                var kind = e.button.down ? InputKind.PointerDown : InputKind.PointerUp;
                input.Add(new InputEvent(kind, new Vector2(e.button.x, e.button.y) * Density, Clicks: e.button.clicks));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.Add(new InputEvent(InputKind.Wheel, new Vector2(e.wheel.mouse_x, e.wheel.mouse_y) * Density, Wheel: e.wheel.y));
                break;
            // While the pointer is held down, leaving the window sends nothing, so a drag is not
            // thrown to the outside position.
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE when !input.IsPointerDown:
                input.Add(new InputEvent(InputKind.PointerMove, Outside));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP when Keys.TryGetValue(e.key.key, out var key):
                input.Add(Translate(e.key, key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT when e.text.GetText() is { Length: > 0 } text:
                input.Add(new InputEvent(InputKind.Text, Text: text));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                // An empty text is passed on here, unlike for typed text, because SDL reports the
                // end of a composition that way.
                input.Add(new InputEvent(InputKind.Composing, Text: e.edit.GetText() ?? ""));
                break;
        }
    }

    /// <summary>Translates a key event. On macOS, shortcuts use Cmd, Cmd with an arrow key moves to the end of the line, and Option moves by words.</summary>
    private static InputEvent Translate(in SDL_KeyboardEvent e, Key key)
    {
        var command = (e.mod & (IsMac ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL)) != 0;
        if (IsMac && key is Key.Left or Key.Right or Key.Backspace or Key.Delete)
        {
            // Cmd with Left becomes LineStart with Control false, and Option with Left stays Left
            // with Control true. Cmd is used up at this point, so Control is taken from Option for
            // these four keys only.
            key = !command ? key : key == Key.Left ? Key.LineStart : key == Key.Right ? Key.LineEnd : key;
            command = (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        }
        return new InputEvent(e.down ? InputKind.KeyDown : InputKind.KeyUp, Key: key, Shift: (e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0, Control: command);
    }

    private bool IsEcho(in SDL_MouseButtonEvent button)
    {
        // With a release at 1,000,000,000, a press at 1,015,000,000 is an echo, and one at
        // 1,030,000,000 is not. The release of an echo leaves releasedAt alone, so the time still
        // counts from the last real release.
        if (button.down)
            isEcho = releasedAt > 0 && button.timestamp - releasedAt < EchoTime;
        else if (!isEcho)
            releasedAt = button.timestamp;
        return isEcho;
    }

    /// <summary>Sends only the last mouse position, because a mouse reports many more than there are frames.</summary>
    public void FlushMove()
    {
        if (moved is { } at)
            input.Add(new InputEvent(InputKind.PointerMove, at));
        moved = null;
    }
}
