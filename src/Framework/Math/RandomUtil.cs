namespace Quillmoor;

public static class RandomUtil
{
    public static int Range(int min, int max) => MathUtil.RandomInt(min, max);

    public static float Range(float min, float max) => min + MathUtil.Random01() * (max - min);

    /// <summary>Chooses an item by whole weights; when all of them are 0, the last one.</summary>
    public static T? RandomByWeight<T>(IReadOnlyList<T> items, IReadOnlyList<int> weights)
    {
        if (items.Count != weights.Count)
            LogUtil.LogError("[RandomUtil]: RandomByWeight params error");
        var left = MathUtil.RandomInt(0, weights.Sum());
        for (var i = 0; i < weights.Count; i++)
        {
            left -= weights[i];
            if (left < 0)
                return i < items.Count ? items[i] : default;
        }
        return items.LastOrDefault();
    }
}
