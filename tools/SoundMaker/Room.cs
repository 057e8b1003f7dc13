namespace Quillmoor.SoundMaker;

/// <summary>A short, soft reverb: four feedback delays and two all-pass filters.</summary>
public sealed class Room(int rate)
{
    private readonly Delay[] echoes = [new(0.0297, rate), new(0.0371, rate), new(0.0411, rate), new(0.0437, rate)];
    private readonly Delay[] smears = [new(0.005, rate), new(0.0017, rate)];

    public double Next(double sample)
    {
        var sum = 0.0;
        foreach (var echo in echoes)
        {
            var past = echo.Read();
            echo.Soft += 0.45 * (past - echo.Soft);
            echo.Write(sample + echo.Soft * 0.74);
            sum += past;
        }
        foreach (var smear in smears)
        {
            var past = smear.Read();
            smear.Write(sum + past * 0.6);
            sum = past - sum * 0.6;
        }
        return sum;
    }

    private sealed class Delay(double seconds, int rate)
    {
        private readonly double[] line = new double[(int)(seconds * rate)];
        private int at;

        public double Soft;

        public double Read() => line[at];

        public void Write(double sample)
        {
            line[at] = sample;
            at = (at + 1) % line.Length;
        }
    }
}
