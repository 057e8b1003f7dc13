namespace Quillmoor;

/// <summary>Small arrays of numbers that are changed by making new ones.</summary>
public static class IntArrayUtil
{
    public static int[] Add(int[] array, int value) => [.. array, value];

    /// <summary>Without the first such value; the same array when it holds none.</summary>
    public static int[] Remove(int[] array, int value)
    {
        var index = Array.IndexOf(array, value);
        return index < 0 ? array : [.. array[..index], .. array[(index + 1)..]];
    }

    /// <summary>An index behind the end changes nothing.</summary>
    public static void Set(int[] array, int index, int value)
    {
        if (index < array.Length)
            array[index] = value;
    }

    public static bool Check(int[] array, int index, int value) => array[index] == value;
}
