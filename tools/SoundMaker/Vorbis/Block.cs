namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>A block of audio: the floor curve, a rounded value for each frequency, and a class for each partition of the values.</summary>
public sealed record Block(int[] Floor, int[] Values, int[] Classes)
{
    public const int Bits = 11;
    public const int Half = 1 << (Bits - 1);
    public const int Partition = 16;

    /// <summary>The maximum rounding error relative to neighbouring frequencies, and the level below which nothing is audible.</summary>
    private const double Coarseness = 0.15, Silence = 0.00002;

    /// <summary>Frequencies at which the floor curve has a point: both ends, then from low to high.</summary>
    public static readonly int[] Posts =
        [0, Half, 3, 6, 9, 13, 17, 22, 28, 35, 43, 52, 63, 76, 91, 109, 131, 157, 188, 225, 270, 324, 389, 467, 560, 690];

    private static readonly int[] Order = [.. Posts.Order()];

    /// <summary>Divides a loop into blocks.</summary>
    public static Block[] Of(double[] samples, Books books)
    {
        var spectrum = new Spectrum(Half * 2);
        var floor = new Floor(Posts);
        var count = (samples.Length + Half - 1) / Half + 1;
        var middles = Enumerable.Range(0, count).Select(i => i * Half % samples.Length);
        return [.. middles.AsParallel().AsOrdered().Select(middle => Round(spectrum.Of(samples, middle), floor, books))];
    }

    private static Block Round(double[] levels, Floor floor, Books books)
    {
        var (numbers, curve) = floor.Fit(Hidden(levels));
        var most = books.HighestValue;
        var values = levels.Select((level, i) => Math.Clamp((int)Math.Round(level / curve[i]), -most, most)).ToArray();
        return new(numbers, values, [.. values.Chunk(Partition).Select(part => books.ClassOf(part.Max(Math.Abs)))]);
    }

    /// <summary>
    /// Returns the inaudible rounding error at each point. Loud frequencies also mask their neighbours, higher ones more than lower ones.
    /// </summary>
    private static double[] Hidden(double[] levels)
    {
        var hidden = new double[Order.Length];
        for (var i = 0; i < Order.Length; i++)
        {
            var (from, to) = (Order[Math.Max(i - 1, 0)], Order[Math.Min(i + 1, Order.Length - 1)]);
            hidden[i] = Math.Sqrt(levels[from..to].Sum(level => level * level) / (to - from));
        }
        for (var i = 1; i < Order.Length; i++)
            hidden[i] = Math.Max(hidden[i], hidden[i - 1] * 0.2);
        for (var i = Order.Length - 2; i >= 0; i--)
            hidden[i] = Math.Max(hidden[i], hidden[i + 1] * 0.05);
        return [.. Posts.Select(post => Math.Max(hidden[Array.IndexOf(Order, post)] * Coarseness, Silence))];
    }
}
