namespace Quillmoor;

/// <summary>Combines three copies of a texture and four copies of a smaller one. For formats that store blocks row by row.</summary>
public static class TiledTextureMerge
{
    private static readonly Dictionary<TextureFormat, int> BlockBytes = new()
    {
        [TextureFormat.Dxt1] = 8,
        [TextureFormat.Dxt5] = 16,
        [TextureFormat.Etc1] = 8,
        [TextureFormat.Etc2] = 8,
        [TextureFormat.Etc2Alpha8] = 16,
        [TextureFormat.Astc4] = 16,
        [TextureFormat.Astc4Alpha] = 16,
    };

    public static CompressedTexture? Merge(CompressedTexture first, CompressedTexture second) =>
        CompressedTexture.Merge(first.Format, BlockBytes, (target, unit) =>
        {
            var (a, b) = (first.Width, second.Width);
            foreach (var (x, y) in new[] { (0, 0), (0, a), (a, 0) })
                CopyBlocks(first.Bytes, target, x, y, a, unit, CompressedTexture.MergedWidth);
            foreach (var (x, y) in new[] { (a, a), (a, a + b), (a + b, a), (a + b, a + b) })
                CopyBlocks(second.Bytes, target, x, y, b, unit, CompressedTexture.MergedWidth);
        });

    /// <summary>Copies all blocks of a texture to a position in another one.</summary>
    public static void CopyBlocks(byte[] source, byte[] target, int x, int y, int sourceWidth, int blockBytes, int targetWidth)
    {
        const int block = CompressedTexture.Block;
        var row = sourceWidth / block * blockBytes;
        for (var i = 0; i < sourceWidth / block; i++)
            source.AsSpan(i * row, row).CopyTo(target.AsSpan(blockBytes * (x / block + targetWidth / block * (y / block + i))));
    }
}
