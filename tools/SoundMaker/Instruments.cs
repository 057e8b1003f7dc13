namespace Quillmoor.SoundMaker;

/// <summary>All instruments, including noises for movements.</summary>
public static class Instruments
{
    public static readonly Dictionary<string, Instrument> All = new()
    {
        ["marimba"] = new([new(1, 1, 1.1), new(3.98, 0.28, 0.35), new(9.6, 0.05, 0.1)], new(0.12, 2, 1, 0.02)),
        ["bell"] = new([new(1, 0.8, 2.4), new(2.76, 0.26, 1.2), new(5.4, 0.07, 0.5)], Attack: 0.002),
        ["keys"] = new([new(1, 1, 3.2), new(2, 0.22, 2), new(3, 0.06, 1.2), new(4, 0.16, 0.9)], Attack: 0.008),
        ["pluck"] = new([new(1, 1, 0.9), new(2, 0.4, 0.6), new(3, 0.18, 0.35), new(4, 0.06, 0.2)], Attack: 0.004),
        ["bass"] = new([new(1, 1, 1.6), new(2, 0.35, 0.9), new(3, 0.12, 0.5)], Attack: 0.01),
        ["pad"] = new(
            [new(0.998, 0.5, 0), new(1.002, 0.5, 0), new(2.003, 0.2, 0), new(2.997, 0.1, 0), new(4.004, 0.05, 0)],
            Attack: 0.45, Held: true),
        ["knock"] = new([new(1, 1, 0.16), new(2.4, 0.3, 0.07)], new(0.25, 3, 1, 0.03), Bend: 1.5, BendSeconds: 0.06),
        ["drum"] = new([new(1, 1, 0.5), new(1.6, 0.3, 0.2)], new(0.5, 6, 2, 0.09), Bend: 2.2, BendSeconds: 0.09),
        ["tick"] = new([new(1, 0.7, 0.09), new(2.7, 0.3, 0.05)], new(0.2, 2, 1.5, 0.015), Attack: 0.001),
        ["shaker"] = new([], new(0.6, 1, 1.1, 0.07, Attack: 0.012, Width: 0.9)),
        ["rise"] = new([], new(0.9, 1, 6, 0.5, Attack: 0.25, Width: 0.35)),
        ["fall"] = new([], new(0.9, 7, 1, 0.8, Attack: 0.2, Width: 0.35)),
        ["crackle"] = new([new(1, 0.3, 0.06)], new(1, 1, 0.7, 0.035, Attack: 0.001, Width: 0.7)),
        ["boom"] = new([new(1, 1, 0.8), new(1.5, 0.4, 0.4)], new(1.2, 9, 1.5, 0.55, Width: 0.9), Bend: 1.8, BendSeconds: 0.2),
        ["whistle"] = new([new(1, 0.5, 0.5)], Attack: 0.05, Bend: 0.45, BendSeconds: 0.6),
    };
}
