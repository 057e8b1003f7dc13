namespace Quillmoor.SoundMaker;

/// <summary>
/// Plays lines such as "bell*0.4 C5 . E5+G5:3": an instrument with its volume, then notes of one step each. A dot is a rest, a plus joins the notes
/// of a chord, a colon sets the length in steps.
/// </summary>
public static class Score
{
    private const string Keys = "C D EF G A B";

    /// <summary>Adds a line to the track. Returns the time at which it ends.</summary>
    public static double Play(Track track, string line, double start, double step)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var (name, level) = Head(words[0]);
        var time = start;
        foreach (var word in words.Skip(1))
        {
            var parts = word.Split(':');
            var length = step * (parts.Length > 1 ? int.Parse(parts[1]) : 1);
            if (parts[0] != ".")
                foreach (var note in parts[0].Split('+'))
                    Instruments.All[name].Play(track, (int)Math.Round(time * track.Rate), Key(note), length, level);
            time += length;
        }
        return time;
    }

    /// <summary>Returns the number of a note such as "C4" or "F#3". Middle C is 60.</summary>
    public static int Key(string note) => Keys.IndexOf(note[0]) + (note[1] == '#' ? 1 : 0) + 12 * (note[^1] - '0' + 1);

    private static (string Name, double Level) Head(string word)
    {
        var parts = word.Split('*');
        return (parts[0], parts.Length > 1 ? double.Parse(parts[1], System.Globalization.CultureInfo.InvariantCulture) : 1);
    }
}
