namespace Quillmoor;

/// <summary>Helpers for small arrays. `Add` and `Remove` return a new array.</summary>
public static class IntArrayUtil
{
    public static int[] Add(int[] array, int value) => [.. array, value];

    /// <summary>Removes the first occurrence of a value. Returns the same array if there is none.</summary>
    public static int[] Remove(int[] array, int value)
    {
        var index = Array.IndexOf(array, value);
        return index < 0 ? array : [.. array[..index], .. array[(index + 1)..]];
    }

    /// <summary>Sets a value. Ignored if the index is beyond the end.</summary>
    public static void Set(int[] array, int index, int value)
    {
        if (index < array.Length)
            array[index] = value;
    }

    public static bool Check(int[] array, int index, int value) => array[index] == value;
}
