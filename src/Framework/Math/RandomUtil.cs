namespace Quillmoor;

/// <summary>Random values from the game's generator. After `Seed`, from a generator with that seed.</summary>
public static class RandomUtil
{
    private static Random Random => GameRun.Current.FindSingle<Random>() ?? GameRun.Current.Random;

    public static Random Seed(int seed)
    {
        GameRun.Current.SetSingle(new Random(seed));
        return Random;
    }

    /// <summary>Returns a number from `min` (inclusive) to `max` (exclusive).</summary>
    public static int Range(int min, int max) => Random.Next(min, Math.Max(min, max));

    public static float Range(float min, float max) => float.Lerp(min, max, Random.NextSingle());

    /// <summary>Returns a random item. Higher weights are more likely. If all weights are 0, returns the last item. Ignores `Seed`.</summary>
    public static T? RandomByWeight<T>(IReadOnlyList<T> items, IReadOnlyList<int> weights)
    {
        if (items.Count != weights.Count)
            LogUtil.LogError("[RandomUtil]: RandomByWeight params error");
        return items.ElementAtOrDefault(MathUtil.WeightedIndex(weights));
    }
}
