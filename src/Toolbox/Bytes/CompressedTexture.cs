namespace Quillmoor;

public enum TextureFormat
{
    Rgba32, Dxt1, Dxt5, Etc1, Etc2, Etc2Alpha1, Etc2Alpha8, Astc4, Astc4Alpha, Pvrtc2, Pvrtc2Alpha, Pvrtc4, Pvrtc4Alpha,
}

/// <summary>A square texture in a compressed format of graphics cards.</summary>
public sealed record CompressedTexture(TextureFormat Format, int Width, byte[] Bytes)
{
    public const int MergedWidth = 512;

    /// <summary>The width and height of a block in pixels.</summary>
    internal const int Block = 4;

    /// <summary>Creates an empty texture and fills it with `copy`. Returns null if the format is not in `blockBytes`.</summary>
    internal static CompressedTexture? Merge(TextureFormat format, Dictionary<TextureFormat, int> blockBytes, Action<byte[], int> copy)
    {
        if (!blockBytes.TryGetValue(format, out var unit))
        {
            LogUtil.Log("Not supported.");
            return null;
        }
        var bytes = new byte[MergedWidth / Block * (MergedWidth / Block) * unit];
        copy(bytes, unit);
        return new CompressedTexture(format, MergedWidth, bytes);
    }
}
