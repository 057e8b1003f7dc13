using System.Buffers.Binary;
using System.Text.Json;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Quillmoor.ContentPacker;

/// <summary>A fault in a file that a person edits.</summary>
public sealed record ContentError(string File, int Line, string Text);

/// <summary>Finds the files that the game could not read. The tables have a check of their own.</summary>
public static class ContentCheck
{
    private const int BoardSize = 10;
    private const int CellSize = 100;
    private const int LastPage = 4;

    public static List<ContentError> Run(string content)
    {
        var errors = new List<ContentError>();
        foreach (var file in Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            try
            {
                if (Path.GetDirectoryName(file) != Path.Combine(content, "Tables") && FaultOf(file) is { } fault)
                    errors.Add(new ContentError(file, 1, fault));
            }
            catch (XmlException e)
            {
                errors.Add(new ContentError(file, e.LineNumber, e.Message));
            }
            catch (JsonException e)
            {
                errors.Add(new ContentError(file, (int)(e.LineNumber + 1 ?? 1), e.Message));
            }
        }
        return errors;
    }

    private static string? FaultOf(string file)
    {
        switch (Path.GetExtension(file))
        {
            case ".xml" or ".svg":
                XDocument.Load(file);
                return null;
            case ".json":
                using (var text = JsonDocument.Parse(File.ReadAllBytes(file)))
                    return Path.GetFileName(Path.GetDirectoryName(file)) == "Level" && !IsBoard(text.RootElement) ? "it is no board" : null;
            case ".png":
                return IsPicture(file) ? null : "the picture is damaged";
            case ".wav":
                return IsWave(File.ReadAllBytes(file)) ? null : "the sound is damaged";
            case ".ogg":
                return IsOgg(File.ReadAllBytes(file)) ? null : "the music is damaged";
            default:
                return null;
        }
    }

    /// <summary>Blocks of some colour in cells of the board. Places count in layout units around the middle.</summary>
    private static bool IsBoard(JsonElement level)
    {
        const int Edge = (BoardSize - 1) * CellSize / 2;
        return level.ValueKind == JsonValueKind.Object && level.TryGetProperty("gridIndexList", out var cells) && cells.ValueKind == JsonValueKind.Array
            && cells.GetArrayLength() > 0
            && cells.EnumerateArray().All(cell => Number(cell, "type") > 0 && IsCell(Number(cell, "xIndex")) && IsCell(Number(cell, "yIndex")));

        static int Number(JsonElement cell, string name) =>
            cell.ValueKind == JsonValueKind.Object && cell.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number)
                ? number : int.MinValue;

        static bool IsCell(int place) => place is >= -Edge and <= Edge && (place + Edge) % CellSize == 0;
    }

    private static bool IsPicture(string file)
    {
        using var picture = SKCodec.Create(file);
        if (picture == null)
            return false;
        using var pixels = new SKBitmap(picture.Info);
        return picture.GetPixels(picture.Info, pixels.GetPixels()) == SKCodecResult.Success;
    }

    private static bool IsWave(ReadOnlySpan<byte> file) =>
        file.Length > 44 && file.StartsWith("RIFF"u8) && file[8..].StartsWith("WAVE"u8) && BinaryPrimitives.ReadInt32LittleEndian(file[4..]) + 8 <= file.Length;

    /// <summary>A cut file lacks the page that says that it is the last one.</summary>
    private static bool IsOgg(ReadOnlySpan<byte> file) =>
        file.StartsWith("OggS"u8) && file.LastIndexOf("OggS"u8) is var page && page + 5 < file.Length && (file[page + 5] & LastPage) != 0;
}
