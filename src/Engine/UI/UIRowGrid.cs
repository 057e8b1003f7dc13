/*
 * Turns a row index into a position, and a scroll position into a range of indices, by arithmetic
 * alone. Both directions use the same Step and InLine, so they agree on where a row lies.
 */
namespace Quillmoor.Engine;

/// <summary>Calculates the positions of rows that all have the same size.</summary>
internal readonly record struct UIRowGrid(Vector2 Row, Vector2 Gap, SKRect Padding, Vector2 Room, ListFlow Flow, int Columns)
{
    public bool IsHorizontal => Flow is ListFlow.Right or ListFlow.Pages;

    private Vector2 Step => Row + Gap;

    private int InLine
    {
        get
        {
            if (IsHorizontal)
                return 1;
            // The last row in a line needs no gap after it, so one gap is added to the room: rows
            // of 100 with gaps of 10 in 320 give 330.5 / 110, so 3.
            var fitting = Flow == ListFlow.Down ? 1 : (int)((Room.X - Padding.Left - Padding.Right + Gap.X + 0.5f) / Step.X);
            return Columns > 0 ? Columns : Math.Max(1, fitting);
        }
    }

    public Vector2 PlaceOf(int index)
    {
        var (line, column) = IsHorizontal ? (0, index) : (index / InLine, index % InLine);
        return new Vector2(Padding.Left, Padding.Top) + Step * new Vector2(column, line);
    }

    /// <summary>Returns the indices of the rows in view at a scroll position.</summary>
    public (int First, int Last) InView(Vector2 scrolled, int count)
    {
        var (from, step, room) = IsHorizontal
            ? (scrolled.X - Padding.Left, Step.X, Room.X)
            : (scrolled.Y - Padding.Top, Step.Y, Room.Y);
        var first = (int)Math.Max(0, Math.Floor(from / Math.Max(1, step)));
        var last = (int)Math.Floor((from + room) / Math.Max(1, step));
        // The count must be at least 1, because Math.Clamp throws if its maximum is below 0.
        return (Math.Min(first * InLine, count - 1), Math.Clamp((last + 1) * InLine - 1, 0, count - 1));
    }
}
