namespace Quillmoor.SoundMaker;

/// <summary>An audio buffer. In a loop, sound that exceeds the end wraps around to the start.</summary>
public sealed class Track(int rate, double seconds, bool loops)
{
    private readonly double[] samples = new double[(int)Math.Round(seconds * rate)];

    public int Rate => rate;
    public bool Loops => loops;
    public double[] Samples => samples;

    public void Add(int index, double value)
    {
        if (loops)
            samples[index % samples.Length] += value;
        else if (index < samples.Length)
            samples[index] += value;
    }
}
