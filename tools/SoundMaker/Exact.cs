namespace Quillmoor.SoundMaker;

/// <summary>Mathematical functions with identical results on every computer, unlike those of the system.</summary>
public static class Exact
{
    private const double Semitone = 1.0594630943592953;

    /// <summary>Returns the sine of an angle in full turns.</summary>
    public static double Sine(double turns)
    {
        turns -= Math.Floor(turns + 0.5);
        if (turns > 0.25)
            turns = 0.5 - turns;
        if (turns < -0.25)
            turns = -0.5 - turns;
        var x = turns * 2 * Math.PI;
        var square = x * x;
        return x * (1 - square / 6 * (1 - square / 20 * (1 - square / 42 * (1 - square / 72 * (1 - square / 110 * (1 - square / 156))))));
    }

    /// <summary>Returns the factor per sample that lowers a volume by 60 dB within this number of samples.</summary>
    public static double Fade(double samples)
    {
        var x = 6.907755278982137 / Math.Max(samples, 1);
        return 1 / (1 + x * (1 + x / 2 * (1 + x / 3 * (1 + x / 4))));
    }

    public static double Frequency(int key)
    {
        var frequency = 440.0;
        for (; key > 69; key--)
            frequency *= Semitone;
        for (; key < 69; key++)
            frequency /= Semitone;
        return frequency;
    }
}
