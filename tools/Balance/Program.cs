using System.Globalization;
using System.Threading.Tasks;
using Quillmoor.Balance;

// Plays many games and tells how far they come and what they earn: what a change of the tables does to the game.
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
            Print($"{i + 1,4} {level.Minute,7:F1} min  level {level.Number,3}  {level.Score,7} of {level.Target,7}  USD {level.Cash,8:F2}  {level.Diamonds,8:F0}{(level.IsLost ? "  over" : "")}");

var ends = games.Select(static levels => levels.Find(static level => level.IsLost)?.Number ?? int.MaxValue).Order().ToArray();
if (options.Way is not ("wheel" or "free"))
{
    int[] marks = [3, 4, 6, 8, 10, 12, 15, 20, 25, 30];
    Print($"over at the end of level  {string.Join("  ", marks.Select(mark => $"{mark}: {100.0 * ends.Count(end => end <= mark) / ends.Length:F0} %"))}");
    Print($"median end                {(ends[ends.Length / 2] is var median and < int.MaxValue ? median : "none")}");
}
var minutes = games.Sum(static levels => levels.LastOrDefault()?.Minute ?? 0);
Print($"a minute pays             USD {games.Sum(static levels => levels.LastOrDefault()?.Cash ?? 0) / minutes:F2}, {games.Sum(static levels => levels.LastOrDefault()?.Diamonds ?? 0) / minutes:F0} diamonds");
return 0;

static void Print(string line) => Console.Out.WriteLine(line.AsSpan());
