namespace Quillmoor.SoundMaker;

/// <summary>The sound effects: the length of a step in seconds, and lines that are played together.</summary>
public static class Effects
{
    private const int Rate = 44100;
    private const double Longest = 6;

    private static readonly string[] Climb = ["C4", "D4", "E4", "G4", "A4", "C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6", "G6"];

    private static readonly (string Name, double Step, string[] Lines)[] Scores =
    [
        // The blocks land between 0.7 and 1.6 seconds after the start.
        ("BlockDrop", 0.1, ["marimba*0.6 .:7 C5 . G4 . A4 . G5", "knock .:7 C3 . C3+G3 C3 . E3 C3+G3 . E3 C3+G2"]),
        ("clickCantEliminate", 0.09, ["knock G2 E2"]),
        ("Item_click", 0.06, ["knock*0.6 C4", "marimba G5 C6"]),
        ("su_brick_refresh", 0.04, ["rise*0.4 C5", "marimba*0.7 C5 G5 E5 A5 G5 C6 E6"]),
        ("item_metoer", 0.1, ["fall*0.7 C4", "boom .:8 C2", "bell*0.25 .:8 G5 E5 C5"]),
        ("music_good", 0.08, ["marimba C5 E5 G5:4", "bell*0.3 . . C6:4"]),
        ("music_great", 0.08, ["marimba C5 E5 G5 C6:4", "bell*0.35 . . . C6+E6:4"]),
        ("music_Excellent", 0.08, ["marimba C5 E5 G5 C6 E6:4", "bell*0.4 . . G5 C6 E6+G6:4", "bass*0.5 C3:4 C3"]),
        ("music_Amazing", 0.08,
        [
            "marimba C5 E5 G5 C6 E6 G6 E6 G6:4", "bell*0.4 .:3 C6 E6 G6 . C6+E6+G6:4",
            "bass*0.6 C3:4 G3:3 C3", "crackle*0.2 .:7 C8 . G7 C8 . E8 . C8",
        ]),
        ("readygo", 0.16, ["marimba G4 . G4 . C5+E5+G5", "bell*0.4 .:4 C6", "drum*0.5 C3 . C3 . G3"]),
        ("StageClear", 0.12, ["marimba C5 C5 E5 G5 . E5 G5 C6", "bell*0.4 .:4 G5 . . C6+E6+G6", "bass*0.7 C3:2 . G3:2 . . C3"]),
        ("GameOver", 0.2, ["marimba G4 E4 D4 C4:4", "keys*0.5 .:3 C3+G3+E4:4"]),
        ("fireworks_00", 0.05, ["whistle*0.3 C6", "boom*0.8 .:9 C3", "crackle*0.5 .:11 C7 . E7 G7 . C7 E7 . . G7 . C7 . . E7"]),
        ("fireworks_01", 0.05, ["whistle*0.3 E6", "boom*0.8 .:9 E3", "crackle*0.5 .:11 G7 E7 . C7 . . E7 G7 . . C7 . . G7"]),
        ("fireworks_02", 0.05, ["whistle*0.3 G6", "boom*0.8 .:9 G2", "crackle*0.5 .:11 E7 . G7 . E7 C7 . . G7 . . E7 . . . C7"]),
        ("add_coin", 0.07, ["bell E6 G6"]),
        ("get_coins", 0.06, ["bell E6 G6 C6 E6 G6 C7"]),
        ("openPanel", 0.05, ["rise*0.25 C4", "keys E5 G5", "bell*0.3 . C6"]),
        ("prize_popup", 0.09, ["rise*0.2 C4", "marimba G4 C5 E5 G5", "bell*0.4 . . . C6+E6"]),
        ("tips_popup", 0.09, ["keys E5 C6"]),
        ("tutorial_popup", 0.1, ["keys C5 D5 G5"]),
        ("spin_start", 0.05, ["rise*0.4 C4", "marimba C4 D4 E4 G4 A4 C5 D5 E5 G5"]),
        ("spin_end", 0.1, ["marimba E5 C5 G5", "bell*0.4 . . C6"]),
        ("ui_ButtonDefault", 0.03, ["knock*0.5 C5", "marimba . C5"]),
        ("wheel_tick", 0.1, ["tick E5", "marimba*0.25 E5"]),
        ("ui_ding", 0.08, ["bell G5+C6", "marimba*0.5 C5"]),
        ("ui_drawcard", 0.05, ["rise*0.5 C5", "marimba*0.6 .:5 E5 G5"]),
        ("gp_DiMian", 0.05, ["knock C3", "drum*0.4 G2"]),
        ("gp_HeChen1", 0.07, ["marimba E4 A4", "bell*0.2 . A5"]),
        ("gp_HeChen2", 0.07, ["marimba G4 C5", "bell*0.3 . C6"]),
        ("gp_ShenChen", 0.05, ["knock*0.4 C4", "marimba A4 D5"]),
        ("gp_ShenLi", 0.13, ["marimba G4 C5 E5 G5 . E5 G5:3", "bell*0.4 .:6 C6+G6", "bass*0.7 C3:3 G3:3 C3"]),
    ];

    public static IEnumerable<Sound> All()
    {
        for (var i = 0; i < Climb.Length; i++)
            yield return Make($"EliminateEffect{i + 1}", 0.1, $"marimba {Climb[i]}", $"bell*0.{10 + i * 3} {Climb[i]}");
        foreach (var (name, step, lines) in Scores)
            yield return Make(name, step, lines);
        yield return Wheel();
    }

    private static Sound Make(string name, double step, params string[] lines)
    {
        var track = new Track(Rate, Longest, loops: false);
        foreach (var line in lines)
            Score.Play(track, line, 0, step);
        return Mixer.Finish(name, track, room: 0.12);
    }

    /// <summary>
    /// The clicks of the spinning wheel, which slows down. They fade out after two seconds, when the game starts to play each click itself.
    /// </summary>
    private static Sound Wheel()
    {
        const int pegs = 40;
        const double seconds = 4.3, fadeFrom = 1.5, fadeTo = 2.1;
        var track = new Track(Rate, seconds, loops: false);
        for (var peg = 0; peg < pegs; peg++)
        {
            var left = 1.0;
            // The remaining rotation is the cube of the remaining time. Search for the time of this peg.
            while (left * left * left > 1 - (double)peg / pegs)
                left -= 0.0002;
            var time = (1 - left) * seconds;
            if (time >= fadeTo)
                break;
            var key = Score.Key(peg % 4 == 0 ? "G5" : "E5");
            var volume = (0.6 + 0.4 * peg / pegs) * Math.Min(1, (fadeTo - time) / (fadeTo - fadeFrom));
            Instruments.All["tick"].Play(track, (int)(time * Rate), key, 0, volume);
        }
        return Mixer.Finish("ui_zhuandong", track, room: 0.06);
    }
}
