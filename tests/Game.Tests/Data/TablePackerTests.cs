extern alias Packer;

using System.Text.Json.Nodes;
using System.Xml.Linq;
using Packer::Quillmoor.ContentPacker;
using Quillmoor.Engine;
using Quillmoor.Protocol;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class TablePackerTests
{
    private readonly string folder = TemporaryFolder.Create();

    [Theory]
    [InlineData("""{ "id": 1, "day": 1, "type": 2, "value": 5, "blackType": 2, "blackValue": 5 }""", "")]
    [InlineData("""{ "id": 1, "day": 1, "type": 2, "value": 5, "blackType": 2, "blackValeu": 5 }""", "unknown column \"blackValeu\"|column \"blackValue\" is missing")]
    [InlineData("""{ "id": 7, "day": 1, "type": 2, "value": 5, "blackType": 2, "blackValue": 5 }""", "another row has the id 7")]
    [InlineData("""{ "id": 1, "day": 1, "type": 2, "value": 5.5, "blackType": 2, "blackValue": 5 }""", "column \"value\" is not a whole number: 5.5")]
    [InlineData("""[]""", "is not a row")]
    public void A_faulty_row_is_reported_with_its_line(string row, string faults)
    {
        var file = Path.Combine(folder, "Sign.json");
        File.WriteAllText(file, "[\n" + """{ "id": 7, "day": 7, "type": 1, "value": 5, "blackType": 2, "blackValue": 5 },""" + "\n" + row + "\n]");

        var packer = new TablePacker(folder);
        packer.Pack(Path.Combine(folder, "out.txt"), local: false);

        var found = packer.Errors.Where(error => error.File == file).ToList();
        Assert.All(found, error => Assert.Equal(3, error.Line));
        Assert.Equal(faults.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(fault => "row 2: " + fault).Order(), found.Select(error => error.Text).Order());
        Assert.False(File.Exists(Path.Combine(folder, "out.txt")), "other tables are missing here");
    }

    [Theory]
    [InlineData("TargetScores", """{ "id": 1, "targetScores": 30 },/{ "id": 3, "targetScores": 90 }""", 1, "level 2 has no target")]
    [InlineData("TargetScores", """{ "id": 1, "targetScores": 30 },/{ "id": 2, "targetScores": 9 }""", 1, "the target of level 2 is not higher than that of the level before")]
    [InlineData("Turntable", """{ "id": 1, "Type": 1, "Rate": 1, "TurbValue": 5 }""", 1, "the wheel has 8 slots, not 1")]
    [InlineData("QMAppCommon", """{ "id": 1, "staticKey": "combo5", "staticValue": 9 },/{ "id": 2, "staticKey": "comb10", "staticValue": 9 }""", 3, "row 2: the game has no setting \"comb10\"")]
    [InlineData("Task", """{ "id": 1, "type": 1, "taskKey": "Pat_N_cats", "desc": "", "value": 3, "joinId": 0, "rewardType": 2, "reward": 5 }""", 2,
        "row 1: nothing counts \"Pat_N_cats\": TaskKeys.cs has all that tasks can count")]
    [InlineData("Task", """{ "id": 1, "type": 1, "taskKey": "Have_N_share", "desc": "", "value": 3, "joinId": 0, "rewardType": 2, "reward": 5 }""", 2,
        "row 1: Langue.json has no text \"Have_N_share\"")]
    [InlineData("QMAppCommon", """{ "id": 1, "staticKey": "combo5", "staticValue": "many" }""", 2, "row 1: \"combo5\" is not a whole number: \"many\"")]
    public void A_table_that_does_not_fit_the_game_is_reported(string table, string rows, int line, string fault)
    {
        var file = Path.Combine(folder, table + ".json");
        File.WriteAllText(file, "[\n" + rows.Replace('/', '\n') + "\n]");
        var packer = new TablePacker(folder);
        packer.Pack(Path.Combine(folder, "out.txt"), local: true);
        packer.Pack(Path.Combine(folder, "out.txt"), local: false);
        Assert.Equal([new ContentError(file, line, fault)], packer.Errors.Where(error => error.File == file));
    }

    [Theory]
    [InlineData("UI/A/com.xml", "<component>\n  <text", 2)]
    [InlineData("UI/A/com.xml", "<component>\n  <image src=\"UI/A/com\"/>\n  <image src=\"art/sun\"/>\n</component>", 3)]
    [InlineData("UI/A/com.xml", "<component>\n  <button icon=\"art/sun\"/>\n</component>", 2)]
    [InlineData("UI/A/com.xml", "<component>\n  <button sound=\"none\"/>\n  <button sound=\"ding\"/>\n</component>", 3)]
    [InlineData("UI/theme.xml", "<theme>\n  <color name=\"sun\" value=\"#ff0\"/>\n  <color name=\"sky\" value=\"blu\"/>\n</theme>", 3)]
    [InlineData("Texts/Screens.json", "[\n{ \"en\": \"Hel", 2)]
    [InlineData("Data/Level/Level_1.json", """{ "level": 1, "gridIndexList": [{ "xIndex": 550, "yIndex": 50, "type": 1 }] }""", 1)]
    [InlineData("Data/Level/Level_1.json", "{ \"gridIndexList\": [\n{ \"xIndex\": 50, \"yIndex\": 50, \"type\": 5 },\n{ \"xIndex\": 50, \"yIndex\": 150, \"type\": 9 }] }", 3)]
    [InlineData("Data/Level/Level_1.json", """{ "gridIndexList": [] }""", 1)]
    [InlineData("Data/Level/Level_6.json", """{ "gridIndexList": [{ "xIndex": 50, "yIndex": 50, "type": 1 }] }""", 1)]
    [InlineData("art/star.png", "\u0089PNG\r\n", 1)]
    [InlineData("Audio/drop.wav", "RIFF", 1)]
    [InlineData("Audio/music.ogg", "OggS", 1)]
    public void A_damaged_file_is_reported_with_its_line(string name, string text, int line)
    {
        var file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        var error = Assert.Single(ContentCheck.Run(folder));
        Assert.Equal((file, line), (error.File, error.Line));
    }

    [Fact]
    public void A_block_colour_with_missing_files_is_reported()
    {
        var colors = Enumerable.Range(1, GameSettingConst.BlockColorCount).ToList();
        var files = colors.SelectMany(static color => new[] { $"Sprite/Block/star_{color}.svg", $"Sprite/Block/gold_{color}.svg", $"Prefab/EliminateEffect/EliminateEffect{color}.xml", $"Prefab/MeteorEffect/MeteorEffect{color}.xml" })
            .ToDictionary(static name => name, static _ => "<a/>");
        files.Remove("Sprite/Block/gold_5.svg");
        files["UI/G004_brushProp/package.xml"] = $"<package>{string.Concat(colors.Skip(1).Select(static color => $"<picture name=\"icon_star_{color}\"/>"))}</package>";
        foreach (var (name, text) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, name))!);
            File.WriteAllText(Path.Combine(folder, name), text);
        }
        Assert.Equal(["UI/G004_brushProp/package.xml", "Sprite/Block/gold_5"], ContentCheck.Run(folder).Select(error => Path.GetRelativePath(folder, error.File)));
    }

    [Fact]
    public void A_text_without_translations_is_reported_with_its_line()
    {
        var files = new Dictionary<string, string>
        {
            ["UI/A/package.xml"] = "<package id=\"a\"/>",
            ["UI/A/com.xml"] = "<component>\n  <text>Hello</text>\n  <text>{time}</text>\n  <text>New\n  words</text>\n  <text translate=\"no\">Ann</text>\n</component>",
            ["Texts/Screens.json"] = "[{ \"en\": \"Hello\", \"de\": \"Hallo\" },\n{ \"en\": \"Bye\" },\n{ \"en\": \"You\", \"de\": \"Du\", \"it\": \"Tu\" }]",
            ["Data/MultiLanguage/#MultiLanguageInfo.json"] = """["en", "de"]""",
        };
        foreach (var (name, text) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, name))!);
            File.WriteAllText(Path.Combine(folder, name), text);
        }
        var packer = new TextPacker(folder);
        packer.Pack(Path.Combine(folder, "out"));
        Assert.Equal(
            [(Path.Combine(folder, "Texts/Screens.json"), 3), (Path.Combine(folder, "Texts/Screens.json"), 2), (Path.Combine(folder, "UI/A/com.xml"), 4)],
            packer.Untranslated.Select(static text => (text.File, text.Line)));
    }

    /// <summary>The player's computer may have no font for a language of the game.</summary>
    [Fact]
    public void The_fonts_of_the_game_have_every_letter_of_every_language()
    {
        var content = Path.Combine(AppContext.BaseDirectory, "content");
        string[] files = Directory.GetFiles(Path.Combine(content, "DynamicFont"), "*.?tf");
        var fonts = files.Select(static file => new SKFont(SKTypeface.FromFile(file))).ToList();
        var config = JsonEncryptUtil.DecryptText(File.ReadAllText(Directory.GetFiles(Path.Combine(content, "Data", "Config"), "Local_*.txt").Single()));
        var texts = Directory.GetFiles(Path.Combine(content, "Data", "MultiLanguage"), "*.xml").Select(File.ReadAllText).Append(config);

        var missing = texts.SelectMany(static text => text.EnumerateRunes()).Distinct()
            .Where(letter => letter.Value > ' ' && !fonts.Exists(font => font.ContainsGlyph(letter.Value)));
        Assert.Equal("", string.Concat(missing));
    }

    /// <summary>A changed English text loses its translations. Change it in content/Texts/Screens.json too.</summary>
    [Fact]
    public void Every_translated_phrase_is_used_in_a_layout()
    {
        var data = AppContext.BaseDirectory;
        var shown = XDocument.Load(Path.Combine(data, "content", "Data", "MultiLanguage", "en.xml")).Root!.Elements().Select(text => text.Value).ToHashSet();
        var phrases = JsonNode.Parse(File.ReadAllText(Path.Combine(data, "Data", "Screens.json")))!.AsArray().Select(phrase => (string)phrase!["en"]!);
        Assert.Equal([], phrases.Except(shown));
    }
}
