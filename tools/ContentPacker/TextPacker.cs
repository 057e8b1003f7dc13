using System.Text.Json;
using System.Xml.Linq;

namespace Quillmoor.ContentPacker;

/// <summary>
/// Writes the texts of the screens for each language. Translators give a phrase once; here it goes to every place of the layouts that shows it.
/// </summary>
public sealed class TextPacker(string content)
{
    public void Pack(string output)
    {
        var phrases = Read<List<Dictionary<string, string>>>("Texts/Screens.json").ToDictionary(phrase => phrase["en"]);
        var places = Directory.GetFiles(Path.Combine(content, "UI"), "package.xml", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)
            .SelectMany(FindTexts)
            .Where(place => phrases.ContainsKey(place.Text))
            .ToList();

        Directory.CreateDirectory(output);
        foreach (var language in Read<string[]>("Data/MultiLanguage/#MultiLanguageInfo.json"))
        {
            var texts = places.Where(place => phrases[place.Text].ContainsKey(language))
                .Select(place => new XElement("string", new XAttribute("name", place.Key), phrases[place.Text][language]));
            File.WriteAllText(Path.Combine(output, language + ".xml"), new XElement("resources", texts).ToString());
        }
    }

    private T Read<T>(string name) => JsonSerializer.Deserialize<T>(File.ReadAllText(Path.Combine(content, name)))!;

    private static IEnumerable<(string Key, string Text)> FindTexts(string package)
    {
        var id = XDocument.Load(package).Root!.Attribute("id")?.Value;
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(package)!, "*.xml").Where(file => file != package).Order(StringComparer.Ordinal))
        {
            var layout = XDocument.Load(file).Root!;
            var item = layout.Attribute("item")?.Value ?? Path.GetFileNameWithoutExtension(file);
            var children = layout.Elements().Where(child => child.Name.LocalName is not ("controller" or "transition")).ToList();
            for (var i = 0; i < children.Count; i++)
            {
                var key = $"{id}{item}-{children[i].Attribute("name")?.Value ?? "n" + i}";
                yield return (key, Plain(string.Concat(children[i].Nodes().OfType<XText>().Select(text => text.Value))));
                foreach (var page in children[i].Elements("on").Where(page => page.Attribute("text") != null))
                    yield return ($"{key}@{page.Attribute("page")?.Value}", Plain(page.Attribute("text")!.Value));
            }
        }
    }

    private static string Plain(string text) => string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
}
