using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Quillmoor.Engine;

namespace Quillmoor.ContentPacker;

/// <summary>Writes the texts of the screens for each language. A phrase is translated once and used in every layout that contains it.</summary>
public sealed partial class TextPacker(string content)
{
    public const string LanguageList = "#MultiLanguageInfo.json";

    /// <summary>Warnings about texts without a translation.</summary>
    public List<ContentError> Untranslated { get; } = [];

    public void Pack(string output)
    {
        var languages = JsonSerializer.Deserialize<string[]>(File.ReadAllText(Path.Combine(content, "Data/MultiLanguage", LanguageList)))!;
        var phrases = ReadPhrases(Path.Combine(content, "Texts/Screens.json"), languages);
        var places = Directory.GetFiles(Path.Combine(content, "UI"), "package.xml", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)
            .SelectMany(FindTexts)
            .ToLookup(place => phrases.ContainsKey(place.Text));
        Untranslated.AddRange(places[false].Where(place => place.IsForPlayers && Words().IsMatch(place.Text))
            .Select(place => new ContentError(place.File, place.Line, $"\"{place.Text}\" is not in Texts/Screens.json; a name or a sample takes translate=\"no\"")));

        Directory.CreateDirectory(output);
        foreach (var language in languages)
        {
            var texts = places[true].Where(place => phrases[place.Text].ContainsKey(language))
                .Select(place => new XElement("string", new XAttribute("name", place.Key), phrases[place.Text][language]));
            File.WriteAllText(Path.Combine(output, language + ".xml"), new XElement("resources", texts).ToString());
        }
    }

    private Dictionary<string, Dictionary<string, string>> ReadPhrases(string file, string[] languages)
    {
        var phrases = new Dictionary<string, Dictionary<string, string>>();
        var gaps = new LanguageGaps(file);
        var known = languages.ToHashSet();
        JsonRows.Read(File.ReadAllBytes(file), (line, row) =>
        {
            var phrase = row.Deserialize<Dictionary<string, string>>()!;
            if (!phrases.TryAdd(phrase["en"], phrase))
                Untranslated.Add(new ContentError(file, line, $"\"{phrase["en"]}\" stands twice; the first one is shown"));
            Untranslated.AddRange(phrase.Keys.Where(known.Add)
                .Select(language => new ContentError(file, line, $"nobody sees the language \"{language}\", which is missing in {LanguageList}")));
            gaps.Add(line, $"\"{phrase["en"]}\"", languages.Except(phrase.Keys));
            Untranslated.AddRange(phrase.Values.Where(text => Placeholders(text) != Placeholders(phrase["en"]))
                .Select(text => new ContentError(file, line, $"\"{text}\" needs the placeholders of the English text")));
        });
        Untranslated.AddRange(gaps.Tell());
        return phrases;
    }

    private static IEnumerable<Place> FindTexts(string package)
    {
        var id = XDocument.Load(package).Root!.Attribute("id")?.Value ?? Path.GetFileName(Path.GetDirectoryName(package));
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(package)!, "*.xml").Where(file => file != package).Order(StringComparer.Ordinal))
        {
            var layout = XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
            var item = layout.Attribute("item")?.Value ?? Path.GetFileNameWithoutExtension(file);
            var children = layout.Elements().Where(child => child.Name.LocalName is not ("controller" or "transition")).ToList();
            for (var i = 0; i < children.Count; i++)
            {
                var (child, key) = (children[i], $"{id}{item}-{children[i].Attribute("name")?.Value ?? "n" + i}");
                var place = new Place(key, "", file, ((IXmlLineInfo)child).LineNumber, child.Attribute("translate")?.Value != "no");
                yield return place with { Text = UIPartKinds.TextOf(child) };
                foreach (var page in child.Elements("on").Where(page => page.Attribute("text") != null))
                    yield return place with { Key = $"{key}@{page.Attribute("page")?.Value}", Text = page.Attribute("text")!.Value };
            }
        }
    }

    /// <summary>Matches letters outside placeholders.</summary>
    [GeneratedRegex(@"(?<![{\w])\p{L}{2}")]
    private static partial Regex Words();

    private static string Placeholders(string text) => string.Concat(Placeholder().Matches(text).Select(static found => found.Value).Order());

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();

    private sealed record Place(string Key, string Text, string File, int Line, bool IsForPlayers);
}
