namespace Quillmoor.SoundMaker;

/// <summary>A sine wave of a note: frequency and volume relative to the note, and the fade-out time in seconds.</summary>
public readonly record struct Partial(double Ratio, double Level, double Seconds);

/// <summary>Filtered noise that moves between two frequencies, relative to the note.</summary>
public sealed record Breath(double Level, double From, double To, double Seconds, double Attack = 0.002, double Width = 0.5);

/// <summary>The sound of a note. A held note keeps its volume for its length, all others fade out.</summary>
public sealed record Instrument(
    Partial[] Partials, Breath? Breath = null, double Attack = 0.003, bool Held = false, double Bend = 1, double BendSeconds = 0.05)
{
    private const double MiddleC = 261.6255653005986;
    private const double Release = 0.5;

    /// <summary>Adds a note to the track. <paramref name="length"/> is only used by held instruments.</summary>
    public void Play(Track track, int start, int key, double length, double level)
    {
        var frequency = Exact.Frequency(key);
        foreach (var partial in Partials)
            Ring(track, start, frequency, partial, length, level);
        if (Breath != null)
            Blow(track, start, frequency, Breath, level);
    }

    private void Ring(Track track, int start, double frequency, Partial partial, double length, double level)
    {
        if (frequency * partial.Ratio > track.Rate * 0.42)
            return;
        // High notes of real bars and bells fade faster than low ones.
        var seconds = Held ? Release : partial.Seconds * 2 / (1 + Math.Max(frequency / MiddleC, 0.5));
        var fade = Exact.Fade(seconds * track.Rate);
        var bendFade = Exact.Fade(BendSeconds * track.Rate);
        var attack = Attack * track.Rate;
        var held = Held ? (int)(length * track.Rate) : 0;
        var bend = Bend - 1;
        var step = frequency * partial.Ratio / track.Rate;
        var volume = level * partial.Level;
        var turns = 0.0;
        for (var i = 0; volume > level * 0.0005; i++)
        {
            track.Add(start + i, Exact.Sine(turns) * volume * Math.Min(1, i / attack));
            turns += step * (1 + bend);
            bend *= bendFade;
            if (i >= held)
                volume *= fade;
        }
    }

    private static void Blow(Track track, int start, double frequency, Breath breath, double level)
    {
        var count = (int)(breath.Seconds * track.Rate);
        var attack = breath.Attack * track.Rate;
        var fade = Exact.Fade(count);
        var volume = level * breath.Level;
        var seed = (uint)start * 2654435761 + 12345;
        double low = 0, band = 0;
        for (var i = 0; i < count; i++)
        {
            seed = seed * 1664525 + 1013904223;
            var centre = frequency * (breath.From + (breath.To - breath.From) * i / count);
            var tune = 2 * Exact.Sine(Math.Min(centre / track.Rate, 0.16) / 2);
            low += tune * band;
            band += tune * (seed / 2147483648.0 - 1 - low - breath.Width * band);
            track.Add(start + i, band * volume * Math.Min(1, i / attack) * Math.Min(1, (count - i) / (0.2 * count)));
            if (i > attack)
                volume *= fade;
        }
    }
}
