using System.Xml;
using System.Xml.Linq;

namespace Quillmoor.Engine.Generators;

/// <summary>Reads a layout file and finds all errors that do not depend on other files.</summary>
internal sealed class LayoutReader
{
    private static readonly string[] ButtonPages = ["up", "down", "over", "selectedOver", "disabled", "selectedDisabled"];

    private readonly List<Member> members = [];
    private readonly List<Target> targets = [];
    private readonly List<Problem> problems = [];
    private readonly Dictionary<string, string[]> controllers = [];

    public static LayoutFile Read(string path, string text)
    {
        var name = new LayoutName(Path.GetFileName(Path.GetDirectoryName(path)), Path.GetFileNameWithoutExtension(path), "component", "");
        var reader = new LayoutReader();
        try
        {
            var root = XDocument.Parse(text, LoadOptions.SetLineInfo).Root;
            var id = name.Component == "package" ? (string?)root.Attribute("id") ?? name.Package : (string?)root.Attribute("item") ?? name.Component;
            name = name with { Root = root.Name.LocalName, Item = id };
            reader.ReadRoot(root, name);
        }
        catch (XmlException broken)
        {
            var spot = new Spot(Math.Max(0, broken.LineNumber - 1), Math.Max(0, broken.LinePosition - 1));
            reader.problems.Add(new Problem(ProblemKind.Malformed, broken.Message, spot));
        }
        return new LayoutFile(path, name, new(reader.members), new(reader.targets), new(reader.problems));
    }

    private void ReadRoot(XElement root, LayoutName name)
    {
        if (name.Component == "package")
        {
            foreach (var element in root.DescendantsAndSelf())
                CheckWords(element, LayoutWords.Others);
            return;
        }
        CheckWords(root, LayoutWords.Roots);
        if (name.Root == "button")
            controllers["button"] = ButtonPages;
        ReadControllers(root);
        var position = 0;
        foreach (var element in root.Elements().Where(element => !IsBeside(element)))
            ReadChild(element, position++, name.Root);
        foreach (var (element, index) in root.Elements("transition").Select((element, index) => (element, index)))
            ReadTransition(element, index);
        foreach (var element in root.Elements().Where(element => !IsBeside(element)))
            CheckConditions(element);
        CheckDuplicates();
    }

    private void ReadControllers(XElement root)
    {
        var index = 0;
        foreach (var element in root.Elements("controller"))
        {
            CheckWords(element, LayoutWords.Others);
            var name = (string?)element.Attribute("name") ?? "";
            controllers[name] = ((string?)element.Attribute("pages") ?? "").Split('|');
            if (name != "button")
                AddMember(element, MemberKind.Controller, name, index);
            index++;
        }
    }

    private void ReadChild(XElement element, int index, string root)
    {
        if (!CheckWords(element, LayoutWords.Children))
            return;
        var name = (string?)element.Attribute("name") ?? "";
        var use = (string?)element.Attribute("use");
        if (use != null)
            targets.Add(new Target(use, element.Name.LocalName, SpotOf(element)));
        if (element.Attribute("item") is { } item)
            targets.Add(new Target(item.Value, null, SpotOf(element)));
        foreach (var on in element.Elements())
            CheckWords(on, LayoutWords.Others);
        CheckNames(element);

        // Buttons already have the properties Title and Icon for these two.
        if (root != "button" || name is not ("title" or "icon"))
            AddMember(element, MemberKind.Child, name, index, use);
    }

    private void ReadTransition(XElement transition, int index)
    {
        CheckWords(transition, LayoutWords.Others);
        AddMember(transition, MemberKind.Transition, (string?)transition.Attribute("name") ?? "", index);
        foreach (var step in transition.Elements())
        {
            CheckWords(step, LayoutWords.Others);
            CheckNames(step);
            if (step.Name == "set" && step.Attribute("page") is { } page)
                CheckCondition(page.Value, step);
        }
    }

    private void AddMember(XElement element, MemberKind kind, string name, int index, string? use = null)
    {
        if (name != "")
            members.Add(new Member(MemberName(name, kind), kind, element.Name.LocalName, use, index, SpotOf(element)));
    }

    private static string MemberName(string name, MemberKind kind)
    {
        var words = name.Split(['_', '-', ' '], StringSplitOptions.RemoveEmptyEntries);
        var joined = string.Concat(words.Select(word => char.ToUpperInvariant(word[0]) + word.Substring(1)));
        return joined + (kind switch { MemberKind.Controller => "Page", MemberKind.Transition => "Move", _ => "" });
    }

    private void CheckConditions(XElement child)
    {
        foreach (var condition in ((string?)child.Attribute("when") ?? "").Split([' '], StringSplitOptions.RemoveEmptyEntries))
            CheckCondition(condition, child);
        foreach (var on in child.Elements("on"))
            CheckCondition((string?)on.Attribute("page") ?? "", on);
    }

    private void CheckCondition(string condition, XElement element)
    {
        var parts = condition.Split([':'], 2);
        if (!controllers.TryGetValue(parts[0], out var pages))
        {
            Report(ProblemKind.UnknownPage, $"There is no controller '{parts[0]}'", element);
            return;
        }
        foreach (var page in parts.Length == 2 ? parts[1].Split(',') : [""])
        {
            if (!pages.Contains(page) && !(int.TryParse(page, out var index) && index >= 0 && index < pages.Length))
                Report(ProblemKind.UnknownPage, $"The controller '{parts[0]}' has no page '{page}'", element);
        }
    }

    private void CheckNames(XElement element)
    {
        foreach (var name in ((string?)element.Attribute("of") ?? "").Split([' '], StringSplitOptions.RemoveEmptyEntries))
        {
            if (!element.AncestorsAndSelf().Last().Elements().Any(child => !IsBeside(child) && (string?)child.Attribute("name") == name))
                Report(ProblemKind.UnknownTarget, $"There is no child '{name}'", element);
        }
    }

    private void CheckDuplicates()
    {
        foreach (var same in members.GroupBy(member => member.Name).Where(same => same.Count() > 1))
            problems.Add(new Problem(ProblemKind.DuplicateName, $"'{same.Key}' is named twice", same.Last().Spot));
    }

    private bool CheckWords(XElement element, Dictionary<string, HashSet<string>> words)
    {
        if (!words.TryGetValue(element.Name.LocalName, out var attributes))
        {
            Report(ProblemKind.UnknownWord, $"<{element.Name.LocalName}> is unknown here", element);
            return false;
        }
        foreach (var attribute in element.Attributes().Where(attribute => !attributes.Contains(attribute.Name.LocalName)))
            problems.Add(new Problem(ProblemKind.UnknownWord, $"<{element.Name.LocalName}> has no attribute '{attribute.Name.LocalName}'", SpotOf(attribute)));
        return true;
    }

    private static bool IsBeside(XElement element) => element.Name.LocalName is "controller" or "transition";

    private void Report(ProblemKind kind, string text, XElement element) => problems.Add(new Problem(kind, text, SpotOf(element)));

    private static Spot SpotOf(IXmlLineInfo place) => new(place.LineNumber - 1, place.LinePosition - 1);
}
