namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>Calculates the frequencies of overlapping blocks of samples.</summary>
public sealed class Spectrum
{
    private readonly int size;
    private readonly double[] window;
    private readonly double[] waves;

    public Spectrum(int size)
    {
        this.size = size;
        window = [.. Enumerable.Range(0, size).Select(i => Exact.Sine(Square(Exact.Sine((i + 0.5) / size / 2)) / 4))];
        waves = [.. Enumerable.Range(0, size * 4).Select(i => Exact.Sine((double)i / (size * 4) + 0.25) * 4 / size)];
    }

    /// <summary>Returns the frequencies of the block around an index of a loop.</summary>
    public double[] Of(double[] samples, int middle)
    {
        var block = new double[size];
        for (var i = 0; i < size; i++)
            block[i] = window[i] * samples[(middle - size / 2 + i + samples.Length) % samples.Length];
        var result = new double[size / 2];
        for (var k = 0; k < result.Length; k++)
        {
            var sum = 0.0;
            var step = 2 * (2 * k + 1);
            var at = (1 + size / 2) * (2 * k + 1);
            for (var i = 0; i < size; i++, at += step)
                sum += block[i] * waves[at & (size * 4 - 1)];
            result[k] = sum;
        }
        return result;
    }

    private static double Square(double value) => value * value;
}
