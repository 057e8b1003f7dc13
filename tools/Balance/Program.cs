using System.Globalization;
using System.Threading.Tasks;
using Quillmoor.Balance;

// Plays many games and prints how far they come and what they earn. Shows what a change of the tables does to the game.
if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 2;
}
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var games = new List<Level>[options.Runs];
Parallel.For(0, games.Length, i => games[i] = Player.Play(options, seed: i + 1));

if (options.ShowsLevels)
    for (var i = 0; i < games.Length; i++)
        foreach (var level in games[i])
            Print($"{i + 1,4} {level}");

var ends = games.Select(static levels => levels.Find(static level => level.IsLost)?.Number ?? int.MaxValue).Order().ToArray();
if (options.Way is not ("wheel" or "free"))
{
    int[] marks = [3, 4, 6, 8, 10, 12, 15, 20, 25, 30];
    Print($"over at the end of level  {string.Join("  ", marks.Select(mark => $"{mark}: {100.0 * ends.Count(end => end <= mark) / ends.Length:F0} %"))}");
    Print($"median end                {(ends[ends.Length / 2] is var median and < int.MaxValue ? median : "none")}");
    var levels = games.SelectMany(static levels => levels).ToArray();
    double PerLevel(Func<Level, double> value) => levels.Sum(value) / levels.Length;
    double PerLevelAtEnd(Func<Level, double> value) => games.Where(static levels => levels.Count > 0).Sum(levels => value(levels[^1])) / levels.Length;
    Print($"decided in first quarter  {PerLevel(static level => level.IsDecidedEarly ? 100 : 0):F0} % of {levels.Length} levels");
    Print($"open in the last quarter  {PerLevel(static level => level.IsOpenLate ? 100 : 0):F0} %");
    Print($"a level pays              USD {PerLevelAtEnd(static level => level.Cash):F2}, {PerLevelAtEnd(static level => level.Diamonds):F0} diamonds, in {PerLevelAtEnd(static level => level.Minute):F2} minutes");
    Print($"offers of a tool a level  {PerLevel(static level => level.Offers):F2}");
}
var last = games.Where(static levels => levels.Count > 0).Select(static levels => levels[^1]).ToArray();
var minutes = last.Sum(static level => level.Minute);
Print($"a minute pays             USD {last.Sum(static level => level.Cash) / minutes:F2}, {last.Sum(static level => level.Diamonds) / minutes:F0} diamonds");
return 0;

static void Print(string line) => Console.Out.WriteLine(line.AsSpan());
