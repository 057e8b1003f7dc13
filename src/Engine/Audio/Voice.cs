namespace Quillmoor.Engine;

/// <summary>A clip that sounds. The main thread sets what it shall do, the mixer moves it on.</summary>
internal sealed class Voice(AudioClip clip, double delay)
{
    private double wait = Math.Max(0, delay) * AudioDevice.Rate;
    private double position;
    private double fade;
    private float gain = -1;
    private bool isEnding;

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    public bool IsPaused { get; set; }

    public bool IsOver { get; private set; }

    /// <summary>Seconds of the clip that were played.</summary>
    public double Seconds => position / clip.Rate;

    private double Step => clip.Rate * (double)Math.Clamp(Pitch, 0, 100) / AudioDevice.Rate;

    /// <summary>Fades for some seconds, but at least for one stretch, so that it does not click.</summary>
    public void End(double seconds)
    {
        fade = seconds * AudioDevice.Rate;
        isEnding = true;
    }

    /// <summary>Goes on without being heard.</summary>
    public void Skip(double samples)
    {
        if (isEnding)
            IsOver = true;
        if (IsOver || IsPaused)
            return;
        var waited = Math.Min(wait, samples);
        wait -= waited;
        position += (samples - waited) * Step;
        if (position < clip.Length)
            return;
        if (Loop && clip.Length > 0)
            position %= clip.Length;
        else
            IsOver = true;
    }

    /// <summary>Is over before anybody could hear it.</summary>
    public void EndUnheard() => IsOver = true;

    /// <summary>Adds its sound to a stretch of stereo samples. While all are held it fades and waits.</summary>
    public void Mix(Span<float> output, bool isHeld)
    {
        var length = output.Length / 2;
        if (gain < 0 && !Begin(length, isHeld))
            return;
        var isLast = isEnding && fade <= length;
        var silent = isHeld || IsPaused || isLast;
        var wanted = silent ? 0 : isEnding ? gain * (float)(1 - length / fade) : Volume;
        var change = (wanted - gain) / length;
        if (!(silent && gain == 0))
            Add(output, change);
        gain = wanted;
        fade -= length;
        IsOver |= isLast;
    }

    /// <summary>False while nothing is heard yet. A loop starts in the middle of its sound, which comes up within a stretch.</summary>
    private bool Begin(int length, bool isHeld)
    {
        IsOver |= isEnding;
        if (isHeld || IsPaused || IsOver || clip.Ready < Math.Min(length, clip.Length))
            return false;
        if (wait >= length)
        {
            wait -= length;
            return false;
        }
        (gain, wait) = Loop ? (0, 0) : (Volume, wait);
        return true;
    }

    private void Add(Span<float> output, float change)
    {
        var (samples, length, ready, second, step) = (clip.Samples, clip.Length, clip.Ready, clip.Channels - 1, Step);
        var i = (int)Math.Min(wait, output.Length / 2);
        wait -= i;
        for (; i < output.Length / 2; i++)
        {
            if (position >= length)
            {
                if (!Loop || length == 0)
                {
                    IsOver = true;
                    return;
                }
                position -= length;
            }
            var at = (int)position;
            if (at >= ready)
                return;
            var next = at + 1 < length ? at + 1 : Loop ? 0 : at;
            var part = (float)(position - at);
            gain += change;
            output[i * 2] += Between(samples[at * (second + 1)], samples[next * (second + 1)], part) * gain;
            output[i * 2 + 1] += Between(samples[at * (second + 1) + second], samples[next * (second + 1) + second], part) * gain;
            position += step;
        }
    }

    private static float Between(short a, short b, float part) => (a + (b - a) * part) / 32768;
}
