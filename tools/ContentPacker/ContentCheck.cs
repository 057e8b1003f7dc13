/*
 * Checks a content folder in two stages and returns the errors with file and line. Run first looks
 * at the files one by one, where FaultsOf chooses the check by extension, and then at the files
 * that the block colours need. Only if all this finds nothing does ReadLayouts start the engine
 * without a display and collect what it logs. Faults from the engine therefore show up only after
 * the simpler ones are gone.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Quillmoor.Engine;
using SkiaSharp;

namespace Quillmoor.ContentPacker;

/// <summary>An error or warning in a content file.</summary>
public sealed record ContentError(string File, int Line, string Text);

/// <summary>Finds content files that the game could not read. <see cref="TablePacker"/> checks the tables.</summary>
public static partial class ContentCheck
{
    private const int BoardSize = 10;
    /// <summary>
    /// Layout units from one cell's centre to the next.
    /// </summary>
    private const int CellSize = 100;
    private const int Boards = 5;
    /// <summary>
    /// A bit in the flags of an Ogg page, which are the byte at offset 5. It marks the end of the
    /// stream, so a file that was cut off lacks it on its last page.
    /// </summary>
    private const int LastPage = 4;

    public static List<ContentError> Run(string content)
    {
        var errors = new List<ContentError>();
        var files = Directory.GetFiles(content, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal).ToList();
        // Paths in the form that layouts use: relative, with slashes and without extension. Upper
        // and lower case must match.
        var names = files.Select(file => Path.ChangeExtension(Path.GetRelativePath(content, file), null).Replace('\\', '/')).ToHashSet();
        // Skips only files directly in "Tables", not those in folders below it.
        foreach (var file in files.Where(file => Path.GetDirectoryName(file) != Path.Combine(content, "Tables")))
        {
            // A file that cannot be parsed becomes an error of its own, and the check goes on with
            // the next file.
            try
            {
                errors.AddRange(FaultsOf(file, names).Select(fault => new ContentError(file, fault.Line, fault.Text)));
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
        // Content without block sprites needs no colours.
        if (Directory.Exists(Path.Combine(content, "Sprite", "Block")))
            errors.AddRange(FindMissingColors(content, names));
        return errors.Count > 0 ? errors : ReadLayouts(content);
    }

    /// <summary>Finds missing images and effects of a block colour. The code builds their names from the number of the colour.</summary>
    private static IEnumerable<ContentError> FindMissingColors(string content, HashSet<string> names)
    {
        var package = Path.Combine(content, "UI", "G004_brushProp", "package.xml");
        // Without the package file the set is empty, and the picture of each colour is reported.
        var icons = File.Exists(package) ? XDocument.Load(package).Descendants("picture").Select(static picture => (string?)picture.Attribute("name")).ToHashSet() : [];
        foreach (var color in Enumerable.Range(GameSettingConst.BlockColorStart, GameSettingConst.BlockColorCount))
        {
            string[] files = [$"Sprite/Block/star_{color}", $"Sprite/Block/gold_{color}", $"Prefab/EliminateEffect/EliminateEffect{color}", $"Prefab/MeteorEffect/MeteorEffect{color}"];
            foreach (var file in files.Where(file => !names.Contains(file)))
                yield return new ContentError(Path.Combine(content, file), 1, $"the blocks of colour {color} need this file");
            if (!icons.Contains($"icon_star_{color}"))
                yield return new ContentError(package, 1, $"the blocks of colour {color} need a picture \"icon_star_{color}\" here");
        }
    }

    /// <summary>Loads the theme and all layouts with the engine, and returns the errors that it logs.</summary>
    private static List<ContentError> ReadLayouts(string content)
    {
        // Creating the host already loads the theme, so its errors are in the log before any
        // package is added.
        using var host = new HeadlessHost(new RunOptions { ContentFolder = content, HomeFolder = content, Mute = true });
        // Errors in the theme would be repeated for each layout.
        if (FaultsIn(host).Count > 0)
            return FaultsIn(host);
        foreach (var package in Directory.GetFiles(content, "package.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            host.Run.UI.Packages.Add(Path.GetFileName(Path.GetDirectoryName(package))!);
        return FaultsIn(host);

        List<ContentError> FaultsIn(HeadlessHost host) =>
        [
            .. host.Lines.Where(static line => line.Kind is LogKind.Error or LogKind.Exception).Select(line => Place().Match(line.Message) is { Success: true } place
                ? new ContentError(place.Groups[1].Value, int.Parse(place.Groups[2].Value, CultureInfo.InvariantCulture), place.Groups[3].Value)
                : new ContentError(Path.Combine(content, "UI"), 1, line.Message)),
        ];
    }

    private static List<(int Line, string Text)> FaultsOf(string file, HashSet<string> names)
    {
        switch (Path.GetExtension(file))
        {
            case ".xml":
                // Without SetLineInfo the attributes would have no line numbers for FindMissing to
                // report.
                return FindMissing(XDocument.Load(file, LoadOptions.SetLineInfo), names);
            case ".svg":
                // Loaded only so that malformed XML throws, which Run turns into an error.
                XDocument.Load(file);
                return [];
            case ".json":
                var text = File.ReadAllBytes(file);
                JsonDocument.Parse(text).Dispose();
                // The folder "Level" marks a board, and one file name the list of languages. Other
                // JSON only has to be well formed.
                return Path.GetFileName(Path.GetDirectoryName(file)) == "Level" ? CheckBoard(Path.GetFileNameWithoutExtension(file), text)
                    : Path.GetFileName(file) == TextPacker.LanguageList ? CheckLanguages(JsonSerializer.Deserialize<string[]>(text)!) : [];
            case ".png":
                return IsPicture(file) ? [] : [(1, "the picture is damaged")];
            case ".wav":
                return IsWave(File.ReadAllBytes(file)) ? [] : [(1, "the sound is damaged")];
            case ".ogg":
                return IsOgg(File.ReadAllBytes(file)) ? [] : [(1, "the music is damaged")];
            default:
                return [];
        }
    }

    /// <summary>Finds references to missing images and files in layouts and templates.</summary>
    private static List<(int Line, string Text)> FindMissing(XDocument layout, HashSet<string> names) =>
        [.. layout.Descendants().Attributes().Where(IsPath).Where(source => source.Value != "" && !names.Contains(source.Value))
            .Select(source => (((IXmlLineInfo)source).LineNumber, $"there is no \"{source.Value}\""))];

    /// <summary>Returns true if the attribute is a path. In the theme, <c>icon</c> is the size of a button's icon.</summary>
    private static bool IsPath(XAttribute attribute) => attribute.Name.LocalName switch
    {
        "src" => true,
        "sound" => attribute.Value != "none",
        "icon" => attribute.Parent!.Parent?.Name.LocalName != "theme",
        _ => false,
    };

    /// <summary>Checks that the languages with texts, those in the settings and the columns of the tables match.</summary>
    private static List<(int Line, string Text)> CheckLanguages(string[] languages)
    {
        var offered = BaseLangueVO.Languages.Select(static language => language.Code).ToList();
        // Takes the columns from the table that belongs to LangueVO. Single throws unless exactly
        // one table matches.
        var columns = Table.All.Single(static table => table.Name + "VO" == nameof(LangueVO)).Languages;
        return
        [
            .. languages.Except(offered).Select(static code => (1, $"\"{code}\" has no name in BaseLangueVO.Languages, so that nobody can choose it")),
            .. languages.Except(columns).Select(static code => (1, $"\"{code}\" has no field in BaseLangueVO, so that tables cannot hold it")),
            .. offered.Except(languages).Select(static code => (1, $"the game offers \"{code}\", which is missing here")),
        ];
    }

    /// <summary>Checks a board. Positions are in layout units from its centre.</summary>
    private static List<(int Line, string Text)> CheckBoard(string name, byte[] level)
    {
        // The whole name must match, so "Level_01" is refused.
        if (!Enumerable.Range(1, Boards).Any(number => name == $"Level_{number}"))
            return [(1, $"the game reads only Level_1 to Level_{Boards}")];
        // The centre of the outermost cell: 9 * 100 / 2 = 450. The cells lie at -450, -350 and so
        // on up to 450.
        const int Edge = (BoardSize - 1) * CellSize / 2;
        var faults = new List<(int, string)>();
        var hasBlocks = false;
        // Read calls back for each row before it returns, so both variables are complete
        // afterwards. A faulty block still counts as a block.
        JsonRows.Read(level, (line, block) =>
        {
            hasBlocks = true;
            // A missing or fractional type arrives as int.MinValue and fails the range. A block
            // gets at most one error, because the position is checked only if the type is right.
            if (JsonRows.Number(block, "type") is var type && (type < 1 || type > GameSettingConst.BlockColorCount))
                faults.Add((line, $"a block's type is a colour from 1 to {GameSettingConst.BlockColorCount}: {block.GetRawText()}"));
            else if (!IsCell(JsonRows.Number(block, "xIndex")) || !IsCell(JsonRows.Number(block, "yIndex")))
                faults.Add((line, $"the board has no such cell: {block.GetRawText()}"));
        });
        return hasBlocks ? faults : [(1, "the board has no blocks")];

        // The range comes first, so that int.MinValue for a missing index never reaches the sum.
        // -350 gives 100 and is a cell; 0 gives 450, which leaves 50, and is none.
        static bool IsCell(int place) => place is >= -Edge and <= Edge && (place + Edge) % CellSize == 0;
    }

    private static bool IsPicture(string file)
    {
        using var picture = SKCodec.Create(file);
        if (picture == null)
            return false;
        using var pixels = new SKBitmap(picture.Info);
        // Decodes all pixels, because a picture that was cut off can still have a good header.
        return picture.GetPixels(picture.Info, pixels.GetPixels()) == SKCodecResult.Success;
    }

    /// <summary>
    /// The size field leaves out the first 8 bytes: a value of 1036 needs a file of at least 1044
    /// bytes. More bytes at the end are accepted. The usual header takes 44 bytes, so a file needs
    /// more than that to hold sound.
    /// </summary>
    private static bool IsWave(ReadOnlySpan<byte> file) =>
        file.Length > 44 && file.StartsWith("RIFF"u8) && file[8..].StartsWith("WAVE"u8) && BinaryPrimitives.ReadInt32LittleEndian(file[4..]) + 8 <= file.Length;

    /// <summary>Returns true if the Ogg file is complete. Its last page has a mark.</summary>
    private static bool IsOgg(ReadOnlySpan<byte> file) =>
        file.StartsWith("OggS"u8) && file.LastIndexOf("OggS"u8) is var page && page + 5 < file.Length && (file[page + 5] & LastPage) != 0;

    /// <summary>Matches errors with a file and line in the engine's log.</summary>
    [GeneratedRegex(@"^(?:\[UI\])?(.+?)\((\d+)\): (.+)$", RegexOptions.Singleline)]
    private static partial Regex Place();
}
