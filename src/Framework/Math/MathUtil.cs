namespace Quillmoor;

/// <summary>Random choices of the game, from the run's own numbers.</summary>
public static partial class MathUtil
{
    private static Random Random => GameRun.Current.Random;

    public static float Random01() => Random.NextSingle();

    /// <summary>From min up to, but not including, max.</summary>
    public static int RandomInt(int min, int max) => max > min ? Random.Next(min, max) : min;

    /// <summary>-1 when there is nothing to choose from.</summary>
    public static int RandomIndex(int count) => count == 0 ? -1 : Random.Next(count);

    /// <summary>Chooses an index by the weights; when all of them are 0, the last one.</summary>
    public static int WeightedIndex(IReadOnlyList<float> weights)
    {
        var left = Random.NextSingle() * weights.Sum();
        for (var i = 0; i < weights.Count; i++)
        {
            left -= weights[i];
            if (left < 0)
                return i;
        }
        return weights.Count - 1;
    }

    /// <summary>Every order is equally likely.</summary>
    public static void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var j = Random.Next(i + 1);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }
}
