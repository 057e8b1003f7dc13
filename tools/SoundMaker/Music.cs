namespace Quillmoor.SoundMaker;

/// <summary>The four music loops. A section has one chord per bar, accompaniment patterns that follow the chords, and a melody.</summary>
public static class Music
{
    private const int Rate = 44100;

    private sealed record Section(string Chords, string[] Figures, params string[] Melody);

    private sealed record Song(string Name, double Step, int StepsPerBar, Section[] Sections);

    /// <summary>A bass note and three notes that are close together. Patterns use them as 0 to 3. 4 to 6 are an octave higher.</summary>
    private static readonly Dictionary<string, string[]> Chords = new()
    {
        ["C"] = ["C3", "G3", "C4", "E4"],
        ["Dm"] = ["D3", "A3", "C4", "F4"],
        ["Em"] = ["E3", "G3", "B3", "D4"],
        ["F"] = ["F2", "A3", "C4", "F4"],
        ["F7"] = ["F2", "A3", "C4", "E4"],
        ["G"] = ["G2", "G3", "B3", "D4"],
        ["Am"] = ["A2", "A3", "C4", "E4"],
        ["Am7"] = ["A2", "G3", "C4", "E4"],
    };

    private static readonly string[] Calm = ["pad*0.1 1+2+3:8", "bass*0.3 0:8", "marimba*0.34 4 . 2 3 . 5 3 ."];
    private static readonly string[] CalmHigh = ["pad*0.1 1+2+3:8", "bass*0.3 0:6 0:2", "marimba*0.28 1 2 3 5 4 3 5 3"];
    private static readonly string[] Waltz = ["bass*0.36 0:6", "keys*0.2 .:2 1+2+3:2 2+3:2", "pad*0.07 1+3:6"];
    private static readonly string[] Walk = ["bass*0.38 0:3 0 . 0:3", "pluck*0.2 1 3 2 3 1 3 2 3", "shaker*0.14 C8 . C8 . C8 . C8 C8"];
    private static readonly string[] WalkHigh =
        ["bass*0.38 0:3 0 . 0:3", "marimba*0.24 1 2 3 4 3 2 3 2", "shaker*0.14 . . C8 . . . C8 .", "pad*0.08 1+2+3:8"];
    private static readonly string[] Fair = ["bass*0.38 0:4 0:4", "pluck*0.24 . . 1+2+3 . . . 1+2+3 .", "shaker*0.1 . . C8 . . . C8 C8"];

    private static readonly Section WaltzEnd = new("C Em Am F Dm G C C", Waltz,
        "bell*0.3 G5:4 E5:2  D5:2 G5:2 B5:2  C6:4 A5:2  A5:4 F5:2  F5:2 E5:2 D5:2  B4:4 D5:2  C5:6  .:6");

    private static readonly Section FairStart = new("C C G G C C G C", Fair,
        "marimba*0.5 E5 G5 E5 C5 E5:2 G5:2  E5 G5 E5 C5 E5:4  D5 G5 D5 B4 D5:2 G5:2  F5 D5 B4 D5 G4:4",
        "marimba*0.5 .:32 E5 G5 E5 C5 E5:2 G5:2  A5 G5 E5 G5 C6:4  B5 A5 G5 F5 D5 B4 D5:2  C5:2 E5:2 C5:4");

    private static readonly Song[] Songs =
    [
        new("bgm_MainScene", 0.355, 8,
        [
            new("C Am7 F7 G C Em F G", Calm,
                "keys*0.36 E5:3 D5 C5:4  .:2 E5 G5 A5:4  A5:2 G5:2 E5:4  D5:6 .:2",
                "keys*0.36 .:32 E5:3 D5 C5:2 D5:2  .:2 B4 D5 G5:4  A5:2 C6:2 A5:4  G5:6 .:2"),
            new("C Am7 Dm G Em Am7 F7 C", Calm,
                "bell*0.28 G5:3 E5 C5:4  .:2 C5 D5 E5:4  F5:2 E5:2 D5:4  B4:2 D5:4 .:2",
                "bell*0.28 .:32 . G5 A5:2 G5:4  E5:2 D5:2 C5:4  A4:2 C5:2 E5:4  C5:6 .:2"),
            new("F Em Dm C F Em Dm G", CalmHigh,
                "keys*0.32 A5 C6 A5:2 F5:4  G5 B5 G5:2 E5:4  F5 A5 F5:2 D5:4  E5:6 .:2",
                "keys*0.32 .:32 C6:2 A5:2 F5:2 A5:2  B5:2 G5:2 E5:4  A5:2 F5:2 D5:2 E5:2  D5:4 .:4"),
        ]),
        new("bgm_LobbyScene", 0.335, 6,
        [
            new("C Em Am F C Em F G", Waltz,
                "keys*0.42 G5:4 E5:2  B4:2 D5:2 G5:2  E5:6  A4:2 C5:2 F5:2  E5:4 D5:2  G5:4 B4:2  C5:4 A4:2  D5:6"),
            WaltzEnd,
            new("F G Em Am Dm G Em G", Waltz,
                "keys*0.42 A5:4 C6:2  B5:4 G5:2  G5:2 E5:2 B4:2  C5:6  F5:4 A5:2  G5:4 F5:2  E5:4 G5:2  D5:6"),
            WaltzEnd,
        ]),
        new("bgm_GamePlayScene", 0.3125, 8,
        [
            new("Am F C G Am F C G", Walk,
                "marimba*0.5 A4 C5 E5:2 D5 C5 A4:2  C5:2 A4 C5 D5:4  E5 D5 C5:2 E5 G5:3  D5:4 . B4 C5 D5",
                "marimba*0.5 .:32 E5:2 E5 D5 C5:2 A4:2  A4 C5 D5:2 C5:4  G4 C5 E5:2 D5:2 C5:2  D5:6 .:2"),
            new("F G Em Am F G C C", WalkHigh,
                "bell*0.24 A5:2 G5 F5 A5:4  G5:2 A5 B5 D5:4  G5:2 E5 G5 B5:4  A5:6 .:2",
                "bell*0.24 .:32 C6:2 A5 F5 A5:4  B5:2 G5 D5 G5:4  E5:2 G5 E5 C5:4  C5:4 .:4"),
            new("Am F C G Dm Am F G", Walk,
                "pluck*0.4 E5:4 C5:4  A4:4 C5:4  G4:4 E5:4  D5:6 .:2",
                "pluck*0.4 .:32 F5:2 E5 D5 F5:4  E5:2 D5 C5 A4:4  C5:2 A4:2 C5:2 D5:2  B4:6 .:2"),
            new("F G C G", WalkHigh, "bell*0.28 A5:8  B5:8  G5:8  D5:8"),
        ]),
        new("bgm_zhuanpan", 0.25, 8,
        [
            FairStart,
            new("F F C C G G C C", Fair,
                "bell*0.3 A5:2 F5:2 A5 C6 A5:2  A5 F5 C5 F5 A5:4  G5:2 E5:2 G5 C6 G5:2  G5 E5 C5 E5 G5:4",
                "bell*0.3 .:32 B5 A5 G5:2 F5 E5 D5:2  D5 E5 F5 G5 A5:2 B5:2  C6:2 G5:2 E5:2 C5:2  C5:4 .:4"),
            FairStart,
            new("Am Em F C Dm Am G G", Fair,
                "keys*0.45 C5:2 E5:2 A5:4  B4:2 E5:2 G5:4  A4:2 C5:2 F5:4  G4:2 C5:2 E5:4",
                "keys*0.45 .:32 F5 E5 D5:2 A5:4  E5 D5 C5:2 A4:4  D5 E5 D5 B4 G4:4  G4 A4 B4 C5 D5 E5 F5 D5"),
        ]),
    ];

    public static IEnumerable<Sound> All() => Songs.Select(Make);

    private static Sound Make(Song song)
    {
        var bar = song.Step * song.StepsPerBar;
        var track = new Track(Rate, song.Sections.Sum(section => section.Chords.Split(' ').Length) * bar, loops: true);
        var time = 0.0;
        foreach (var section in song.Sections)
        {
            foreach (var line in section.Melody)
                Score.Play(track, line, time, song.Step);
            foreach (var chord in section.Chords.Split(' '))
            {
                foreach (var figure in section.Figures)
                    Score.Play(track, Voice(figure, Chords[chord]), time, song.Step);
                time += bar;
            }
        }
        return Mixer.Finish(song.Name, track, room: 0.2);
    }

    /// <summary>Replaces the numbers of a pattern by the notes of a chord.</summary>
    private static string Voice(string figure, string[] chord)
    {
        var words = figure.Split(' ');
        for (var i = 1; i < words.Length; i++)
        {
            var parts = words[i].Split(':');
            var notes = parts[0].Split('+').Select(note => note.Length > 1 || note == "." ? note : Tone(chord, note[0] - '0'));
            words[i] = string.Join(':', [string.Join('+', notes), .. parts.Skip(1)]);
        }
        return string.Join(' ', words);
    }

    private static string Tone(string[] chord, int number) =>
        number < 4 ? chord[number] : chord[number - 3][..^1] + (char)(chord[number - 3][^1] + 1);
}
