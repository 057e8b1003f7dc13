namespace Quillmoor.SoundMaker;

/// <summary>Adds reverb to a track, normalises its loudness and removes clicks at its ends.</summary>
public static class Mixer
{
    // Loudness of the effects. Low enough for the fourteen sounds of a long removal to overlap with the music.
    public const double EffectLevel = 0.1;
    public const double MusicLevel = 0.14;
    private const double Silence = 0.0008;

    public static Sound Finish(string name, Track track, double room)
    {
        var samples = Room(track, room);
        var gain = (track.Loops ? MusicLevel : EffectLevel) / Loudness.Of(samples, track.Rate);
        for (var i = 0; i < samples.Length; i++)
            samples[i] *= gain;
        return new(name, track.Rate, track.Loops ? samples : Trim(samples, track.Rate), track.Loops);
    }

    private static double[] Room(Track track, double wet)
    {
        var room = new Room(track.Rate);
        var dry = track.Samples;
        // The first pass of a loop fills the reverb, so that its end continues into its start.
        if (track.Loops)
            foreach (var sample in dry)
                room.Next(sample);
        return [.. dry.Select(sample => sample + wet * room.Next(sample))];
    }

    private static double[] Trim(double[] samples, int rate)
    {
        var end = samples.Length;
        while (end > 0 && Math.Abs(samples[end - 1]) < Silence)
            end--;
        var fade = Math.Min(end, rate / 25);
        for (var i = 0; i < fade; i++)
            samples[end - 1 - i] *= (double)i / fade;
        return samples[..end];
    }
}
