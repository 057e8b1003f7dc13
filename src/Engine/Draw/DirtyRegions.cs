namespace Quillmoor.Engine;

/// <summary>
/// Finds the dirty regions of a frame. The frame is divided into cells, and each cell keeps a hash of everything drawn in it. A cell is dirty if its
/// hash differs from the previous frame.
/// </summary>
internal sealed class DirtyRegions
{
    private const int Width = 45;
    private const int Height = 48;

    private SKSizeI size;
    private int columns;
    private ulong[] now = [], last = [];

    /// <summary>True while the hashes of a group are combined instead of added to the cells.</summary>
    private bool isGathering;
    private ulong gathered;

    public void Fit(SKSizeI size)
    {
        if (this.size == size)
            return;
        this.size = size;
        columns = (size.Width + Width - 1) / Width;
        now = new ulong[columns * ((size.Height + Height - 1) / Height)];
        last = new ulong[now.Length];
    }

    /// <summary>Starts a frame. All cells are dirty if <paramref name="start"/> differs from the previous frame.</summary>
    public void Begin(long start)
    {
        isGathering = false;
        Array.Fill(now, Mix(1, (ulong)start));
    }

    /// <summary>
    /// Records that something is drawn. <paramref name="area"/> is null if the painted area is unknown. <paramref name="stamp"/> is the version
    /// number of the object, <paramref name="strength"/> its opacity.
    /// </summary>
    public void Mark(in Matrix3x2 place, SKRect? area, long stamp, float strength)
    {
        var mark = Mix(Mix(Mix((ulong)stamp, place.M11, place.M12), place.M21, place.M22), place.M31, place.M32);
        Leave(Mix(mark, strength, 0), area is { } known ? Map(place, known) : new SKRect(0, 0, size.Width, size.Height));
    }

    /// <summary>Combines everything recorded until <see cref="EndGroup"/> into one hash. Pass the returned value to that method.</summary>
    public (bool, ulong) BeginGroup()
    {
        var outside = (isGathering, gathered);
        (isGathering, gathered) = (true, 0);
        return outside;
    }

    /// <summary>Records a group as one object.</summary>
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

    /// <summary>Call this when the dirty regions are drawn.</summary>
    public void End() => (now, last) = (last, now);

    private void Leave(ulong mark, SKRect area)
    {
        if (isGathering)
        {
            gathered = Mix(gathered, mark);
            return;
        }
        // Antialiased edges reach into the next pixel.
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
