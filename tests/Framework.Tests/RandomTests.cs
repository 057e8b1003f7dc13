namespace Quillmoor.Tests;

public sealed class RandomTests
{
    private const int Draws = 4000;

    /// <summary>The expected results and how often each of them occurs.</summary>
    public static TheoryData<string, Func<int>, Dictionary<int, double>> Choices => new()
    {
        { "up to the upper number", static () => MathUtil.RandomFromRange([3, 5]), new() { [3] = 0.5, [4] = 0.5 } },
        { "with the upper number", static () => MathUtil.RandomIntInclusive([3, 4]), new() { [3] = 0.5, [4] = 0.5 } },
        { "one number", static () => MathUtil.RandomIntInclusive([7]), new() { [7] = 1 } },
        { "no numbers", static () => MathUtil.RandomFromRange((int[]?)null), new() { [0] = 1 } },
        { "an empty range", static () => RandomUtil.Range(5, 5), new() { [5] = 1 } },
        { "nothing to choose from", static () => MathUtil.RandomIndex(0), new() { [-1] = 1 } },
        { "weights", static () => MathUtil.WeightedIndex([1f, 0, 3]), new() { [0] = 0.25, [2] = 0.75 } },
        { "weights of 0", static () => MathUtil.WeightedIndex([0f, 0, 0]), new() { [2] = 1 } },
        { "no weights", static () => MathUtil.WeightedIndex(Array.Empty<int>()), new() { [-1] = 1 } },
        { "weighted things", static () => MathUtil.WeightedPick([(8, 1), (9, 1)]), new() { [8] = 0.5, [9] = 0.5 } },
        { "no weighted things", static () => MathUtil.WeightedPick(Array.Empty<(int, float)>()), new() { [0] = 1 } },
        { "a quarter's chance", static () => MathUtil.ChancePercent(25) ? 1 : 0, new() { [0] = 0.75, [1] = 0.25 } },
        { "never", static () => MathUtil.ChancePercent(0) || MathUtil.Chance(0) ? 1 : 0, new() { [0] = 1 } },
        { "always", static () => MathUtil.ChancePercent(100) && MathUtil.Chance(1) ? 1 : 0, new() { [1] = 1 } },
        { "inside the circle", static () => MathUtil.RandomInCircle().Length() < 0.5f ? 1 : 0, new() { [0] = 0.75, [1] = 0.25 } },
        { "inside the sphere", static () => MathUtil.RandomInSphere().Length() < 0.5f ? 1 : 0, new() { [0] = 0.875, [1] = 0.125 } },
    };

    [Theory]
    [MemberData(nameof(Choices))]
    public void Random_results_have_the_expected_frequency(string what, Func<int> draw, Dictionary<int, double> shares)
    {
        using var host = TestHost.Create();
        var counts = Enumerable.Range(0, Draws).CountBy(_ => draw()).ToDictionary();
        Assert.True(shares.Keys.ToHashSet().SetEquals(counts.Keys), what);
        Assert.All(shares, share => Assert.InRange(counts[share.Key], (share.Value - 0.05) * Draws, (share.Value + 0.05) * Draws));
    }

    [Fact]
    public void A_seed_repeats_its_numbers_without_changing_the_games_generator()
    {
        using var host = TestHost.Create();
        RandomUtil.Seed(5);
        var first = RandomUtil.Range(0f, 1f);
        RandomUtil.Seed(5);
        Assert.Equal(first, RandomUtil.Range(0f, 1f));
        Assert.Equal(new Random(host.Run.Options.Seed!.Value).NextSingle(), MathUtil.Random01());
    }

    [Fact]
    public void A_shuffle_keeps_every_item()
    {
        using var host = TestHost.Create();
        var items = Enumerable.Range(0, 50).ToArray();
        MathUtil.Shuffle(items);
        MathUtil.ShuffleNaive(items);
        Assert.NotEqual(Enumerable.Range(0, 50), items);
        Assert.Equal(Enumerable.Range(0, 50), items.Order());
    }
}
