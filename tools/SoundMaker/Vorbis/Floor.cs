namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>An approximate curve of a spectrum: straight lines between a few points, in steps of half a decibel.</summary>
public sealed class Floor
{
    public const int Range = 256;
    private const double Step = 1.0649863;
    private static readonly double[] Levels = MakeLevels();

    private readonly int[] posts;
    private readonly int[] sorted;

    public Floor(int[] posts)
    {
        this.posts = posts;
        sorted = [.. Enumerable.Range(0, posts.Length).OrderBy(i => posts[i])];
    }

    /// <summary>Returns the encoded points and the curve that a decoder calculates from them.</summary>
    public (int[] Numbers, double[] Curve) Fit(double[] wanted)
    {
        var heights = new int[posts.Length];
        var numbers = new int[posts.Length];
        var used = new bool[posts.Length];
        for (var i = 0; i < posts.Length; i++)
        {
            heights[i] = Height(wanted[i]);
            if (i < 2)
            {
                numbers[i] = heights[i];
                used[i] = true;
                continue;
            }
            var (low, high) = Neighbours(i);
            var expected = heights[low] + (heights[high] - heights[low]) * (posts[i] - posts[low]) / (posts[high] - posts[low]);
            numbers[i] = Fold(heights[i] - expected, expected);
            if (numbers[i] != 0)
                used[i] = used[low] = used[high] = true;
        }
        return (numbers, Draw(heights, used));
    }

    private static double[] MakeLevels()
    {
        var levels = new double[Range];
        levels[^1] = 1;
        for (var i = Range - 2; i >= 0; i--)
            levels[i] = levels[i + 1] / Step;
        return levels;
    }

    private static int Height(double level)
    {
        var index = Array.BinarySearch(Levels, level);
        return Math.Clamp(index < 0 ? ~index : index, 0, Range - 1);
    }

    private (int Low, int High) Neighbours(int post)
    {
        int low = 0, high = 1;
        for (var i = 2; i < post; i++)
        {
            if (posts[i] < posts[post] && posts[i] > posts[low])
                low = i;
            if (posts[i] > posts[post] && posts[i] < posts[high])
                high = i;
        }
        return (low, high);
    }

    /// <summary>Encodes a signed difference as a positive number. Even numbers mean up and odd ones down, until one direction is exhausted.</summary>
    private static int Fold(int difference, int expected)
    {
        var above = Range - expected;
        var room = Math.Min(above, expected);
        if (difference >= 0)
            return difference < room ? difference * 2 : difference + expected;
        return -difference <= room ? -difference * 2 - 1 : -difference + above - 1;
    }

    private double[] Draw(int[] heights, bool[] used)
    {
        var curve = new double[posts[1]];
        var last = 0;
        foreach (var post in sorted.Skip(1).Where(post => used[post]))
        {
            int from = posts[last], width = posts[post] - from, rise = heights[post] - heights[last];
            for (var x = 0; x < width; x++)
            {
                var way = Math.Abs(rise) * x / width;
                curve[from + x] = Levels[heights[last] + (rise < 0 ? -way : way)];
            }
            last = post;
        }
        return curve;
    }
}
