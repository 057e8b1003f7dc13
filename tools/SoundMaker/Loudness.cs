namespace Quillmoor.SoundMaker;

/// <summary>Measures perceived loudness: the level of the loudest 0.2 seconds. High frequencies count more, very low ones less.</summary>
public static class Loudness
{
    private const double Window = 0.2;

    public static double Of(double[] samples, int rate)
    {
        var heard = Weigh(samples, rate);
        var length = (int)(Window * rate);
        double sum = 0, loudest = 0;
        for (var i = 0; i < heard.Length; i++)
        {
            sum += heard[i] * heard[i];
            if (i >= length)
                sum -= heard[i - length] * heard[i - length];
            loudest = Math.Max(loudest, sum);
        }
        return Math.Sqrt(loudest / length);
    }

    /// <summary>Applies the two filters of the broadcasting standard: a high shelf at 1.7 kHz and a high-pass at 40 Hz.</summary>
    private static double[] Weigh(double[] samples, int rate)
    {
        const double high = 1.584864701130855, middle = 1.258720930232562;
        var (k, q, norm) = Tune(1681.974450955533 / rate, 0.7071752369554196);
        double[] shelf = [(high + middle * q + k * k) / norm, 2 * (k * k - high) / norm, (high - middle * q + k * k) / norm];
        var shelved = Filter(samples, shelf, 2 * (k * k - 1) / norm, (1 - q + k * k) / norm);
        (k, q, norm) = Tune(38.13547087602444 / rate, 0.5003270373238773);
        return Filter(shelved, [1, -2, 1], 2 * (k * k - 1) / norm, (1 - q + k * k) / norm);
    }

    private static (double K, double Q, double Norm) Tune(double frequency, double sharpness)
    {
        var k = Exact.Sine(frequency / 2) / Exact.Sine(frequency / 2 + 0.25);
        return (k, k / sharpness, 1 + k / sharpness + k * k);
    }

    /// <summary>Applies a filter with two poles and two zeros.</summary>
    private static double[] Filter(double[] samples, double[] take, double first, double second)
    {
        var result = new double[samples.Length];
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            result[i] = take[0] * samples[i] + take[1] * x1 + take[2] * x2 - first * y1 - second * y2;
            (x1, x2, y1, y2) = (samples[i], x1, result[i], y1);
        }
        return result;
    }
}
