namespace Quillmoor.Engine;

/// <summary>One playback of a clip. The main thread changes its settings, the audio thread advances it.</summary>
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

    /// <summary>Playback position in seconds.</summary>
    public double Seconds => position / clip.Rate;

    private double Step => clip.Rate * (double)Math.Clamp(Pitch, 0, 100) / AudioDevice.Rate;

    /// <summary>Fades out over some seconds, but at least over one buffer to prevent a click.</summary>
    public void End(double seconds)
    {
        fade = seconds * AudioDevice.Rate;
        isEnding = true;
    }

    /// <summary>Advances without sound, if there is no audio device.</summary>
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

    public void EndUnheard() => IsOver = true;

    /// <summary>Adds this sound to a buffer of stereo samples. Fades out and waits while the device is paused.</summary>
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

    /// <summary>Starts the playback. Returns false until the first sample is due. A loop fades in over one buffer.</summary>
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
