using System.Globalization;

namespace Quillmoor.Balance;

/// <summary>Options of the command line: the way to play, and the number of games.</summary>
internal sealed class Options
{
    public const string Usage = """
        Balance <random|largest|careful|ahead|wheel|free> [options]
          --runs <n>       games with different seeds (40)
          --minutes <n>    the time that each is played (120)
          --tap <seconds>  thought before a tap (1)
          --offers         takes every tool and gift that is offered for a video
          --revivals <n>   repeats this many lost levels after a video
          --cards          turns the cards behind a level
          --on             begins anew after a lost run
          --levels         a line for each level
        """;

    private readonly List<string> words;

    private Options(string[] words) => this.words = [.. words];

    public string Way => words[0];

    public int Runs => (int)Get("--runs", 40);

    public double Minutes => Get("--minutes", 120);

    public double Thinking => Get("--tap", 1);

    public int Revivals => (int)Get("--revivals", 0);

    public bool TakesOffers => words.Contains("--offers");

    public bool TurnsCards => words.Contains("--cards");

    public bool IsOneRun => !words.Contains("--on");

    public bool ShowsLevels => words.Contains("--levels");

    public static Options? Read(string[] words) => words.Length > 0 && Player.Ways.Contains(words[0]) ? new Options(words) : null;

    private double Get(string name, double otherwise) =>
        words.IndexOf(name) is > 0 and var at && double.TryParse(words.ElementAtOrDefault(at + 1), CultureInfo.InvariantCulture, out var value) ? value : otherwise;
}
