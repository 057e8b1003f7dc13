namespace Quillmoor;

/// <summary>Like <see cref="TiledTextureMerge"/>, for formats that store each quarter of a texture contiguously.</summary>
public static class TwiddledTextureMerge
{
    private static readonly Dictionary<TextureFormat, int> BlockBytes = new()
    {
        [TextureFormat.Pvrtc2] = 4,
        [TextureFormat.Pvrtc2Alpha] = 4,
        [TextureFormat.Pvrtc4] = 8,
        [TextureFormat.Pvrtc4Alpha] = 8,
    };

    public static CompressedTexture? Merge(CompressedTexture first, CompressedTexture second) =>
        CompressedTexture.Merge(first.Format, BlockBytes, (target, unit) =>
        {
            var (a, b) = (GetDataSize(first.Width, unit), GetDataSize(second.Width, unit));
            for (var i = 0; i < 3; i++)
                CopyBlocks(first.Bytes, target, first.Width, unit, i * a);
            for (var i = 0; i < 4; i++)
                CopyBlocks(second.Bytes, target, second.Width, unit, 3 * a + i * b);
        });

    public static void CopyBlocks(byte[] source, byte[] target, int sourceWidth, int blockBytes, int targetOffset) =>
        source.AsSpan(0, GetDataSize(sourceWidth, blockBytes)).CopyTo(target.AsSpan(targetOffset));

    /// <summary>Returns the size of a texture in bytes.</summary>
    public static int GetDataSize(int width, int blockBytes) => width / (16 / blockBytes) * width;
}
