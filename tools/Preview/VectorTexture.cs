using Quillmoor.Engine;
using SkiaSharp;
using Svg.Skia;

namespace Quillmoor.Preview;

/// <summary>A drawing that is replayed as it was read.</summary>
internal sealed class VectorTexture(SKPicture picture) : Texture
{
    public override float Width => picture.CullRect.Width;

    public override float Height => picture.CullRect.Height;

    public static void Register(GameRun run) => run.Resources.Register<Texture>(path =>
        run.Resources.Find(path, ".svg") is { } file && new SKSvg().Load(file) is { } picture ? new VectorTexture(picture) : null);

    public override void Draw(SKCanvas canvas, SKRect into, SKColor color)
    {
        canvas.Save();
        canvas.Translate(into.Left, into.Top);
        canvas.Scale(into.Width / Width, into.Height / Height);
        canvas.DrawPicture(picture);
        canvas.Restore();
    }
}
