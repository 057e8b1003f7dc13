namespace Quillmoor.Engine;

/// <summary>
/// Finds what has changed in a picture. All that is drawn leaves a mark in the cells that it touches, one upon the other; a cell whose
/// marks are those of the last picture still shows the right pixels.
/// </summary>
internal sealed class DirtyRegions
{
    private const int Width = 45;
    private const int Height = 48;

    private SKSizeI size;
    private int columns;
    private ulong[] now = [], last = [];

    /// <summary>Marks are gathered for one thing as a whole, and none is left in the cells.</summary>
    private bool isGathering;
    private ulong gathered;

    /// <summary>Takes the size of the picture in pixels.</summary>
    public void Fit(SKSizeI size)
    {
        if (this.size == size)
            return;
        this.size = size;
        columns = (size.Width + Width - 1) / Width;
        now = new ulong[columns * ((size.Height + Height - 1) / Height)];
        last = new ulong[now.Length];
    }

    /// <summary>Begins a picture. Another start than that of the last one changes every cell.</summary>
    public void Begin(long start)
    {
        isGathering = false;
        Array.Fill(now, Mix(1, (ulong)start));
    }

    /// <summary>Marks what is drawn at a place of the canvas: its area, null when nobody knows it, the stamp of its last change and its strength.</summary>
    public void Mark(in Matrix3x2 place, SKRect? area, long stamp, float strength)
    {
        var mark = Mix(Mix(Mix((ulong)stamp, place.M11, place.M12), place.M21, place.M22), place.M31, place.M32);
        Leave(Mix(mark, strength, 0), area is { } known ? Map(place, known) : new SKRect(0, 0, size.Width, size.Height));
    }

    /// <summary>From here on marks count for one thing, until <see cref="EndGroup"/> gets back what this gives.</summary>
    public (bool, ulong) BeginGroup()
    {
        var outside = (isGathering, gathered);
        (isGathering, gathered) = (true, 0);
        return outside;
    }

    /// <summary>Marks the area of one thing with all that was drawn in it.</summary>
    public void EndGroup((bool, ulong) outside, in Matrix3x2 place, SKRect? area, long stamp, float strength)
    {
        var inside = gathered;
        (isGathering, gathered) = outside;
        Mark(place, area, (long)Mix(inside, (ulong)stamp), strength);
    }

    /// <summary>Returns the smallest part of an area that contains all its changes, or an empty rectangle if there are none.</summary>
    public SKRectI Changed(SKRectI area)
    {
        var (left, top, right, bottom) = (int.MaxValue, int.MaxValue, 0, 0);
        for (var y = area.Top / Height; y * Height < area.Bottom; y++)
        {
            for (var x = area.Left / Width; x * Width < area.Right; x++)
            {
                if (now[y * columns + x] == last[y * columns + x])
                    continue;
                (left, top) = (Math.Min(left, x), Math.Min(top, y));
                (right, bottom) = (Math.Max(right, x + 1), Math.Max(bottom, y + 1));
            }
        }
        return right == 0 ? SKRectI.Empty : SKRectI.Intersect(area, new SKRectI(left * Width, top * Height, right * Width, bottom * Height));
    }

    /// <summary>All changes have been drawn.</summary>
    public void End() => (now, last) = (last, now);

    private void Leave(ulong mark, SKRect area)
    {
        if (isGathering)
        {
            gathered = Mix(gathered, mark);
            return;
        }
        // Soft edges reach into the next pixel.
        var (left, top) = (Math.Max(0, (int)area.Left - 1) / Width, Math.Max(0, (int)area.Top - 1) / Height);
        var (right, bottom) = (Math.Min(size.Width, area.Right + 2), Math.Min(size.Height, area.Bottom + 2));
        for (var y = top; y * Height < bottom; y++)
        {
            for (var x = left; x * Width < right; x++)
                now[y * columns + x] = Mix(now[y * columns + x], mark);
        }
    }

    private static SKRect Map(in Matrix3x2 place, SKRect area)
    {
        var middle = Vector2.Transform(new Vector2(area.MidX, area.MidY), place);
        var (x, y) = (area.Width / 2, area.Height / 2);
        var half = new Vector2(Math.Abs(place.M11) * x + Math.Abs(place.M21) * y, Math.Abs(place.M12) * x + Math.Abs(place.M22) * y);
        return new SKRect(middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y);
    }

    private static ulong Mix(ulong sum, float a, float b) => Mix(sum, (ulong)BitConverter.SingleToUInt32Bits(a) << 32 | BitConverter.SingleToUInt32Bits(b));

    private static ulong Mix(ulong sum, ulong value)
    {
        sum = (BitOperations.RotateLeft(sum, 5) ^ value) * 0x9E3779B97F4A7C15;
        return sum ^ sum >> 32;
    }
}
