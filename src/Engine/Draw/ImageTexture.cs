namespace Quillmoor.Engine;

/// <summary>A bitmap texture. One pixel is one design pixel.</summary>
public sealed class ImageTexture(SKImage image) : Texture
{
    private const int MaxSide = 8192;

    public override float Width => image.Width;

    public override float Height => image.Height;

    internal override long Bytes => image.Handle == 0 ? 0 : image.Info.BytesSize64;

    /// <summary>Decodes a PNG, JPEG or WebP image. Returns null if the data is invalid or the image is too large.</summary>
    public static ImageTexture? Decode(string name, byte[] bytes)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (codec == null || codec.Info.Width is < 1 or > MaxSide || codec.Info.Height is < 1 or > MaxSide)
            return null;
        using var pixels = SKBitmap.Decode(codec);
        if (pixels == null)
            return null;
        pixels.SetImmutable();
        return new ImageTexture(SKImage.FromBitmap(pixels)) { Name = name };
    }

    public override void Dispose()
    {
        image.Dispose();
        base.Dispose();
    }

    internal override SKImage ImageFor(float scale) => image;
}
