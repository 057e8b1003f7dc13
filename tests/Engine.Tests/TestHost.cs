using Quillmoor.Engine;
using SkiaSharp;

namespace Quillmoor.Tests;

/// <summary>Creates games without a window. Each has its own home folder and repeatable random numbers.</summary>
internal static class TestHost
{
    public static HeadlessHost Create(string? home = null, string? content = null) => new(new RunOptions
    {
        HomeFolder = home ?? TemporaryFolder.Create(),
        ContentFolder = content ?? Path.Combine(AppContext.BaseDirectory, "content"),
        Mute = true,
        Seed = 1,
    });

    /// <summary>Writes a white image of 10 x 10 pixels.</summary>
    public static void WritePicture(string content, string name)
    {
        using var picture = new SKBitmap(10, 10);
        picture.Erase(SKColors.White);
        File.WriteAllBytes(Path.Combine(content, name + ".png"), picture.Encode(SKEncodedImageFormat.Png, 100).ToArray());
    }
}
