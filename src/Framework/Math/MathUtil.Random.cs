namespace Quillmoor;

/// <summary>Random values, from the game's own generator.</summary>
public static partial class MathUtil
{
    private static Random Random => GameRun.Current.Random;

    public static float Random01() => Random.NextSingle();

    public static bool RandomBool() => Random01() > 0.5f;

    public static float RandomFloat(float min, float max) => float.Lerp(min, max, Random01());

    /// <summary>Returns a number from `min` (inclusive) to `max` (exclusive).</summary>
    public static int RandomInt(int min, int max) => Random.Next(min, Math.Max(min, max));

    public static int RandomIntInclusive(int min, int max) => (int)Random.NextInt64(min, Math.Max(min, max) + 1L);

    /// <summary>Returns a number from a range, including both ends. An array with one number returns that number.</summary>
    public static int RandomIntInclusive(int[]? range) => FromRange(range, RandomIntInclusive);

    /// <summary>Returns a number from a range, excluding the upper end.</summary>
    public static int RandomFromRange(int[]? range) => FromRange(range, RandomInt);

    public static float RandomFromRange(float[]? range) => FromRange(range, RandomFloat);

    /// <summary>Returns true with a probability from 0 to 1.</summary>
    public static bool Chance(float probability) => Random01() < probability;

    public static bool ChancePercent(int percent) => Random.Next(100) < percent;

    public static Vector2 RandomInCircle()
    {
        var (sin, cos) = MathF.SinCos(RandomFloat(0, 2 * MathF.PI));
        return new Vector2(cos, sin) * MathF.Sqrt(Random01());
    }

    public static Vector3 RandomInSphere()
    {
        var (sin, cos) = MathF.SinCos(RandomFloat(0, 2 * MathF.PI));
        var height = RandomFloat(-1, 1);
        var width = MathF.Sqrt(1 - height * height);
        return new Vector3(cos * width, sin * width, height) * MathF.Cbrt(Random01());
    }

    /// <summary>Returns a random index, or -1 if `count` is 0.</summary>
    public static int RandomIndex(int count) => count switch
    {
        0 => -1,
        1 => 0,
        _ => Random.Next(count),
    };

    /// <summary>Returns a random item. Throws if the list is empty.</summary>
    public static T RandomItem<T>(IReadOnlyList<T> items) => items[RandomIndex(items.Count)];

    public static T RandomEnum<T>() where T : struct, Enum => RandomItem(Enum.GetValues<T>());

    /// <summary>
    /// Returns a random index. Higher weights are more likely. If all weights are 0, returns the last index. If there are none, returns -1.
    /// </summary>
    public static int WeightedIndex(IReadOnlyList<float> weights) => Reach(weights, Random01() * weights.Sum());

    public static int WeightedIndex(IReadOnlyList<int> weights) => Reach(weights, RandomInt(0, weights.Sum()));

    /// <summary>Returns a random item. Higher weights are more likely.</summary>
    public static T? WeightedPick<T>(IReadOnlyList<(T Key, float Weight)> items) =>
        items.ElementAtOrDefault(WeightedIndex([.. items.Select(static item => item.Weight)])).Key;

    public static T? WeightedPick<T>(IReadOnlyList<(T Key, int Weight)> items) =>
        items.ElementAtOrDefault(WeightedIndex([.. items.Select(static item => item.Weight)])).Key;

    /// <summary>Shuffles a list. Every order is equally likely.</summary>
    public static void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
            Swap(items, i, Random.Next(i + 1));
    }

    /// <summary>Shuffles a list by swapping each item with any other. Some orders are more likely than others.</summary>
    public static void ShuffleNaive<T>(IList<T> items)
    {
        for (var i = 0; i < items.Count; i++)
            Swap(items, i, Random.Next(items.Count));
    }

    private static T FromRange<T>(T[]? range, Func<T, T, T> draw) where T : struct => range switch
    {
        null or [] => default,
        [var min, var max] => draw(min, max),
        [var only, ..] => only,
    };

    private static int Reach<T>(IReadOnlyList<T> weights, T left) where T : INumber<T>
    {
        for (var i = 0; i < weights.Count; i++)
        {
            left -= weights[i];
            if (left < T.Zero)
                return i;
        }
        return weights.Count - 1;
    }

    private static void Swap<T>(IList<T> items, int i, int j) => (items[i], items[j]) = (items[j], items[i]);
}
