namespace Quillmoor;

/// <summary>Converts layer names to numbers and bit masks.</summary>
public static class LayerUtil
{
    public const string EverythingName = "Everything";
    public const string DefaultName = "Default";
    public const string UIName = "UI";
    public const int DefaultLayer = 0;
    public const int UILayer = 5;

    /// <summary>Returns the number of a layer, or -1 if the name is unknown.</summary>
    public static int NumberOf(string layerName) => layerName switch
    {
        DefaultName => DefaultLayer,
        UIName => UILayer,
        _ => -1,
    };

    /// <summary>Returns the bit of a layer. An unknown name returns the highest bit.</summary>
    public static int MaskOf(string layerName) => 1 << NumberOf(layerName);

    public static int InverseMaskOf(string layerName) => ~MaskOf(layerName);

    public static int AddLayer(int mask, string layerName) => mask | MaskOf(layerName);

    public static int RemoveLayer(int mask, string layerName) => mask & ~MaskOf(layerName);

    public static int ToggleLayer(int mask, string layerName) => mask ^ MaskOf(layerName);
}
