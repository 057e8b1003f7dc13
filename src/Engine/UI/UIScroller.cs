/*
 * Keeps one scroll position that touch, wheel and code can change, and reports each change with
 * moved(false) and the end of an updated motion with moved(true). Press, Drag and Release follow
 * one touch. Release and GlideTo, which Wheel also uses, only leave a goal or a speed behind;
 * Update then carries out the motion frame by frame until it returns false. A goal, or the nearest
 * edge if the position lies beyond one, takes precedence over speed.
 */
namespace Quillmoor.Engine;

/// <summary>Scrolls a view by drag and wheel, with inertia. The view can be dragged slightly beyond its edges and springs back.</summary>
internal sealed class UIScroller(UIComponent view, Action<bool> moved) : IUpdating
{
    private const float DragStart = 10;
    private const float Friction = 3.2f;
    private const float Spring = 14;
    private const float MinSpeed = 20;
    /// <summary>
    /// restedAt is where the view was, or was heading, when the latest press or wheel step began.
    /// PageNear measures its limit of one page from there.
    /// </summary>
    private Vector2 position, speed, start, last, restedAt;
    private Vector2? goal;
    private bool isPressed, isDragged;
    private double lastAt;

    /// <summary>The maximum scroll position.</summary>
    public Vector2 Range { get; set; }

    /// <summary>The page size if scrolling stops only at whole pages, otherwise 0.</summary>
    public Vector2 Page { get; set; }

    public bool IsEnabled { get; set; } = true;

    public Vector2 Position
    {
        get => position;
        set => JumpTo(Vector2.Clamp(value, Vector2.Zero, Range));
    }

    /// <summary>1 for each axis that can scroll.</summary>
    private Vector2 Axes => new(Range.X > 0 ? 1 : 0, Range.Y > 0 ? 1 : 0);

    private bool CanMove => IsEnabled && Range != Vector2.Zero;

    /// <summary>Jumps to a position, which may lie beyond the edges.</summary>
    public void JumpTo(Vector2 place)
    {
        (goal, speed) = (null, Vector2.Zero);
        MoveTo(place);
    }

    /// <summary>Moves the position back inside the edges after the content has shrunk.</summary>
    public void ClampPosition()
    {
        // The setter cancels goal and speed, so a position that is still inside is left alone to
        // keep a running motion.
        if (IsBeyond)
            Position = position;
    }

    public void GlideTo(Vector2 place)
    {
        goal = Vector2.Clamp(place, Vector2.Zero, Range);
        speed = Vector2.Zero;
        view.Run.UI.StartUpdating(this);
    }

    public void Press(UIEvent touch)
    {
        if (!CanMove)
            return;
        (isPressed, isDragged) = (true, false);
        (start, last, lastAt) = (touch.Position, touch.Position, view.Run.Clock.UnscaledTime);
        restedAt = goal ?? position;
        (speed, goal) = (Vector2.Zero, null);
        touch.IsCaptured = true;
    }

    public void Drag(UIEvent touch)
    {
        if (!isPressed)
            return;
        var way = touch.Position - start;
        if (!isDragged)
        {
            // Ignore a drag in a direction in which this view does not scroll. It may belong to an outer list.
            var own = way * Axes;
            // In a view that scrolls only vertically, a way of (30, 12) passes the threshold with
            // 12 but is ignored, because 12 is less than 30. The press stays active, so a later
            // move can still begin the drag.
            if (own.Length() < DragStart || Math.Max(Math.Abs(own.X), Math.Abs(own.Y)) < Math.Max(Math.Abs(way.X), Math.Abs(way.Y)))
                return;
            isDragged = true;
            // Measuring from here keeps the view from jumping by the distance that was needed to
            // begin the drag.
            last = touch.Position;
            view.Run.UI.TakeTouch(view);
        }
        var (step, seconds) = (last - touch.Position, view.Run.Clock.UnscaledTime - lastAt);
        last = touch.Position;
        if (seconds > 0)
        {
            speed = Vector2.Lerp(speed, step / (float)seconds, 0.5f);
            lastAt = view.Run.Clock.UnscaledTime;
        }
        step *= Axes;
        MoveTo(position + step * (IsBeyond ? 0.4f : 1));
    }

    public void Release()
    {
        if (!isPressed)
            return;
        isPressed = false;
        if (!isDragged)
            return;
        speed *= Axes;
        // A finger that rested for more than 0.1 seconds before lifting must not fling the view
        // with its old speed.
        if (view.Run.Clock.UnscaledTime - lastAt > 0.1)
            speed = Vector2.Zero;
        // The speed counts as a quarter second of further travel: with pages of 720, position 300
        // and speed 400 give 400, which rounds to the page at 720.
        if (Page != Vector2.Zero)
            goal = PageNear(position + speed * 0.25f);
        view.Run.UI.StartUpdating(this);
    }

    public void Wheel(UIEvent wheel)
    {
        if (!CanMove)
            return;
        wheel.IsStopped = true;
        var step = Range.Y > 0 ? new Vector2(0, -wheel.Wheel * 90) : new Vector2(-wheel.Wheel * 90, 0);
        // Starting from the goal lets quick wheel steps add up: a step of 90 during a glide to 90
        // aims at 180.
        restedAt = goal ?? position;
        var wanted = restedAt + (Page == Vector2.Zero ? step : Page * new Vector2(Math.Sign(step.X), Math.Sign(step.Y)));
        GlideTo(Page == Vector2.Zero ? wanted : PageNear(wanted));
    }

    public bool Update(double seconds)
    {
        if (view.IsDisposed || isPressed && isDragged)
            return false;
        var time = (float)Math.Min(seconds, 0.1);
        var inside = Vector2.Clamp(position, Vector2.Zero, Range);
        var wanted = goal ?? (IsBeyond ? inside : null);
        if (wanted is { } end)
        {
            speed = Vector2.Zero;
            // The exponential makes the motion independent of the frame rate. At 1/60 second,
            // about 21 percent of the remaining way is covered.
            var next = Vector2.Lerp(position, end, 1 - MathF.Exp(-Spring * time));
            if (Vector2.Distance(next, end) > 0.5f)
            {
                MoveTo(next);
                return true;
            }
            MoveTo(end);
        }
        else if (speed.Length() > MinSpeed)
        {
            MoveTo(position + speed * time);
            speed *= MathF.Exp(-Friction * time);
            return true;
        }
        (goal, speed) = (null, Vector2.Zero);
        moved(true);
        return false;
    }

    public override string ToString() => view.ToString();

    private bool IsBeyond => position != Vector2.Clamp(position, Vector2.Zero, Range);

    private Vector2 PageNear(Vector2 place)
    {
        var from = new Vector2(Nearest(restedAt.X, Page.X), Nearest(restedAt.Y, Page.Y));
        var to = new Vector2(Nearest(place.X, Page.X), Nearest(place.Y, Page.Y));
        // However fast the flick, the target is at most one page from restedAt. On an axis without
        // pages, both limits equal restedAt, so the view returns there.
        return Vector2.Clamp(Vector2.Clamp(to, from - Page, from + Page), Vector2.Zero, Range);

        static float Nearest(float value, float page) => page > 0 ? MathF.Round(value / page) * page : value;
    }

    private void MoveTo(Vector2 place)
    {
        if (place == position)
            return;
        position = place;
        moved(false);
    }
}
