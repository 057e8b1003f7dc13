namespace Quillmoor;

/// <summary>Random choices of the game, from the run's own numbers.</summary>
public static partial class MathUtil
{
    private static Random Random => GameRun.Current.Random;

    public static float Random01() => Random.NextSingle();

    public static bool RandomBool() => Random01() > 0.5f;

    public static float RandomFloat(float min, float max) => float.Lerp(min, max, Random01());

    /// <summary>From min up to, but not including, max.</summary>
    public static int RandomInt(int min, int max) => Random.Next(min, Math.Max(min, max));

    public static int RandomIntInclusive(int min, int max) => (int)Random.NextInt64(min, Math.Max(min, max) + 1L);

    /// <summary>One between the two numbers of a range, both included; a single number is taken as it is.</summary>
    public static int RandomIntInclusive(int[]? range) => FromRange(range, RandomIntInclusive);

    /// <summary>The same, but the upper number never comes.</summary>
    public static int RandomFromRange(int[]? range) => FromRange(range, RandomInt);

    public static float RandomFromRange(float[]? range) => FromRange(range, RandomFloat);

    /// <summary>True this often out of 1.</summary>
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

    /// <summary>-1 when there is nothing to choose from.</summary>
    public static int RandomIndex(int count) => count switch
    {
        0 => -1,
        1 => 0,
        _ => Random.Next(count),
    };

    /// <summary>The list must not be empty.</summary>
    public static T RandomItem<T>(IReadOnlyList<T> items) => items[RandomIndex(items.Count)];

    public static T RandomEnum<T>() where T : struct, Enum => RandomItem(Enum.GetValues<T>());

    /// <summary>Chooses an index by the weights; when all of them are 0, the last one, and -1 without any.</summary>
    public static int WeightedIndex(IReadOnlyList<float> weights) => Reach(weights, Random01() * weights.Sum());

    public static int WeightedIndex(IReadOnlyList<int> weights) => Reach(weights, RandomInt(0, weights.Sum()));

    /// <summary>The same for things that bring their weight along.</summary>
    public static T? WeightedPick<T>(IReadOnlyList<(T Key, float Weight)> items) =>
        items.ElementAtOrDefault(WeightedIndex([.. items.Select(static item => item.Weight)])).Key;

    public static T? WeightedPick<T>(IReadOnlyList<(T Key, int Weight)> items) =>
        items.ElementAtOrDefault(WeightedIndex([.. items.Select(static item => item.Weight)])).Key;

    /// <summary>Every order is equally likely.</summary>
    public static void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
            Swap(items, i, Random.Next(i + 1));
    }

    /// <summary>Swaps each item with any other, so some orders are likelier than others.</summary>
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
