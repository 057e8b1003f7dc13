/*
 * Draws one SVG in several sizes and wraps the PNG images in the two icon formats. Pack loads the
 * drawing once; ForWindows and ForMac each have Draw render it anew for each size, so that no
 * image is scaled from another. Both files are built in memory and then written whole.
 */
using System.Buffers.Binary;
using SkiaSharp;
using Svg.Skia;

namespace Quillmoor.ContentPacker;

/// <summary>Creates the program icons for Windows and macOS from one drawing.</summary>
internal static class IconPacker
{
    // Names of the image sizes in a macOS icon.
    private static readonly (string Type, int Size)[] MacPictures = [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic08", 256), ("ic09", 512)];
    /// <summary>
    /// The order matters: the sizes are paired with the drawn images by position.
    /// </summary>
    private static readonly int[] WindowsSizes = [16, 24, 32, 48, 64, 256];

    public static void Pack(string drawing, string output)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(drawing) ?? throw new InvalidDataException($"{drawing} contains no image");
        Directory.CreateDirectory(output);
        File.WriteAllBytes(Path.Combine(output, "Quillmoor.ico"), ForWindows(picture));
        File.WriteAllBytes(Path.Combine(output, "Quillmoor.icns"), ForMac(picture));
    }

    private static byte[] ForWindows(SKPicture picture)
    {
        var pictures = WindowsSizes.Select(size => Draw(picture, size)).ToList();
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        // Two 16-bit numbers, low byte first: a reserved 0, and 1 for an icon. The number of
        // images follows.
        writer.Write([0, 0, 1, 0]);
        writer.Write((ushort)pictures.Count);
        // The images follow a header of 6 bytes and 16 bytes per entry. With six images the first
        // starts at 102, and each next one where the previous ends.
        var start = 6 + 16 * pictures.Count;
        foreach (var (size, png) in WindowsSizes.Zip(pictures))
        {
            // The format stores 256 as 0.
            writer.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            writer.Write(png.Length);
            writer.Write(start);
            start += png.Length;
        }
        pictures.ForEach(writer.Write);
        return file.ToArray();
    }

    private static byte[] ForMac(SKPicture picture)
    {
        var parts = MacPictures.Select(part => Part(part.Type, Draw(picture, part.Size)));
        // The whole file has the same form as its parts: a type, a length and the content.
        return Part("icns", [.. parts.SelectMany(static part => part)]);
    }

    private static byte[] Part(string type, byte[] content)
    {
        var length = new byte[4];
        // The length includes the 8 bytes of type and length, so 100 bytes of content give 108.
        BinaryPrimitives.WriteInt32BigEndian(length, content.Length + 8);
        return [.. System.Text.Encoding.ASCII.GetBytes(type), .. length, .. content];
    }

    private static byte[] Draw(SKPicture picture, int size)
    {
        using var bitmap = new SKBitmap(size, size);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        // Width and height are scaled separately, so a drawing that is not square gets stretched.
        canvas.Scale(size / picture.CullRect.Width, size / picture.CullRect.Height);
        canvas.DrawPicture(picture);
        canvas.Flush();
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
