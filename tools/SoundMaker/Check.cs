using NVorbis;

namespace Quillmoor.SoundMaker;

/// <summary>Measures the sound files in a folder and lists those that click, clip or have the wrong volume.</summary>
public static class Check
{
    private const double HighestPeak = 0.9;
    private const double MaxStep = 0.012;
    private const double Tolerance = 1.06;

    public static int Run(string folder)
    {
        var faults = 0;
        Console.Out.WriteLine($"{"sound",-22}{"seconds",8}{"peak",7}{"level",8}{"edge",8}");
        foreach (var path in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(path);
            var loops = path.EndsWith(".ogg", StringComparison.Ordinal);
            var (rate, samples) = loops ? ReadSong(path) : Wav.Read(path);
            var peak = samples.Max(Math.Abs);
            var level = Loudness.Of(samples, rate);
            // A loop continues from its last sample to its first. An effect must start and end with silence.
            var edge = loops ? Math.Abs(samples[0] - samples[^1]) : Math.Max(Math.Abs(samples[0]), Math.Abs(samples[^1]));
            var wanted = loops ? Mixer.MusicLevel : Mixer.EffectLevel;
            var fault = (peak > HighestPeak ? " clips" : "") + (edge > MaxStep ? " clicks" : "")
                + (level > wanted * Tolerance ? " too loud" : level < wanted / Tolerance ? " too soft" : "");
            if (fault != "")
                faults++;
            Console.Out.WriteLine($"{name,-22}{samples.Length / (double)rate,8:0.00}{peak,7:0.00}{level,8:0.000}{edge,8:0.0000}{fault}");
        }
        return faults == 0 ? 0 : 1;
    }

    private static (int Rate, double[] Samples) ReadSong(string path)
    {
        using var reader = new VorbisReader(path);
        var samples = new float[reader.TotalSamples];
        var count = 0;
        while (reader.ReadSamples(samples, count, samples.Length - count) is > 0 and var read)
            count += read;
        return (reader.SampleRate, [.. samples.Take(count).Select(sample => (double)sample)]);
    }
}
