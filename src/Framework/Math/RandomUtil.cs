namespace Quillmoor;

/// <summary>Random choices from the run's numbers, or from numbers of their own that begin anew with each seed.</summary>
public static class RandomUtil
{
    private static Random Random => GameRun.Current.FindSingle<Random>() ?? GameRun.Current.Random;

    public static Random Seed(int seed)
    {
        GameRun.Current.SetSingle(new Random(seed));
        return Random;
    }

    /// <summary>From min up to, but not including, max.</summary>
    public static int Range(int min, int max) => Random.Next(min, Math.Max(min, max));

    public static float Range(float min, float max) => float.Lerp(min, max, Random.NextSingle());

    /// <summary>Chooses an item by whole weights, always with the run's numbers; when all weights are 0, the last one.</summary>
    public static T? RandomByWeight<T>(IReadOnlyList<T> items, IReadOnlyList<int> weights)
    {
        if (items.Count != weights.Count)
            LogUtil.LogError("[RandomUtil]: RandomByWeight params error");
        return items.ElementAtOrDefault(MathUtil.WeightedIndex(weights));
    }
}
