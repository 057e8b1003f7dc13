namespace Quillmoor;

/// <summary>The layers by name, and masks that hold one bit for each.</summary>
public static class LayerUtil
{
    public const string EverythingName = "Everything";
    public const string DefaultName = "Default";
    public const string UIName = "UI";
    public const int DefaultLayer = 0;
    public const int UILayer = 5;

    /// <summary>-1 for a name that no layer has.</summary>
    public static int NumberOf(string layerName) => layerName switch
    {
        DefaultName => DefaultLayer,
        UIName => UILayer,
        _ => -1,
    };

    /// <summary>The layer's bit; an unknown name gives the last one.</summary>
    public static int MaskOf(string layerName) => 1 << NumberOf(layerName);

    public static int InverseMaskOf(string layerName) => ~MaskOf(layerName);

    public static int AddLayer(int mask, string layerName) => mask | MaskOf(layerName);

    public static int RemoveLayer(int mask, string layerName) => mask & ~MaskOf(layerName);

    public static int ToggleLayer(int mask, string layerName) => mask ^ MaskOf(layerName);
}
