namespace Quillmoor.SoundMaker;

/// <summary>Samples in the making. What rings on past the end of a loop is heard at its start.</summary>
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
