using System.Globalization;
using System.Reflection;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Compares layouts and their generated classes with a list of the positions that code and stored texts use.</summary>
public sealed class LayoutTests
{
    private static readonly Dictionary<string, Type> Kinds = new()
    {
        ["text"] = typeof(UIText),
        ["rich"] = typeof(UIRichText),
        ["input"] = typeof(UITextInput),
        ["image"] = typeof(UIImage),
        ["loader"] = typeof(UILoader),
        ["graph"] = typeof(UIGraph),
        ["component"] = typeof(UIComponent),
        ["button"] = typeof(UIButton),
        ["progress"] = typeof(UIProgressBar),
        ["list"] = typeof(UIList),
        ["group"] = typeof(UIGroup),
    };

    [Fact]
    public void Every_component_has_its_parts_at_their_positions_and_a_member_for_each_part()
    {
        using var host = TestGame.CreateRun();
        UIBindings.BindAllPackages();
        var lines = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "Data", "layouts.txt")).Where(static line => line[0] != '#').ToList();

        var faults = lines.SelectMany(line => Check(host.Run.UI.Packages, line.Split(' '))).Concat(host.Errors());

        Assert.Equal(213, lines.Count);
        Assert.Equal("", string.Join("\n", faults));
    }

    private static IEnumerable<string> Check(UIPackages packages, string[] words)
    {
        var (name, address) = (words[0], words[2]);
        var names = name.Split('/');
        packages.Add(names[0]);
        var made = packages.Create(names[0], names[1]);
        if (made == null || made.Address != address || UrlOf(made.GetType()) != address || UrlOf(TypeOf(name)) != address)
        {
            yield return $"{name}: not at {address} with a class of its own";
            yield break;
        }
        if (!Kinds[words[1]].IsInstanceOfType(made))
            yield return $"{name}: not a {words[1]}";

        var members = made.GetType().GetProperties().Where(static member => member.GetIndexParameters().Length == 0 && member.DeclaringType!.DeclaringType != null)
            .Select(member => member.GetValue(made)).ToList();
        foreach (var word in words.Skip(3))
        {
            var (place, wanted) = word.Split(':') is [var first, var second] ? (first, second) : (word, "");
            var fault = place switch
            {
                "moves" => made.Transitions.Count >= Number(wanted) ? null : "too few transitions",
                ['p', .. var index] => CheckPages(made, Number(index[^1..]), wanted, members),
                _ => CheckChild(made, Number(place), wanted, members),
            };
            if (fault != null)
                yield return $"{name} {word}: {fault}";
        }
    }

    private static string? CheckPages(UIComponent made, int index, string pages, List<object?> members)
    {
        var controller = made.Controllers.ElementAtOrDefault(index);
        if (controller == null || (controller.Name != "button" && !members.Contains(controller)))
            return "no such controller";
        return pages == "" || controller.PageCount == Number(pages) ? null : $"has {controller.PageCount} pages";
    }

    private static string? CheckChild(UIComponent made, int index, string kind, List<object?> members)
    {
        var child = made.Children.ElementAtOrDefault(index);
        if (child == null || !(Kinds.GetValueOrDefault(kind) ?? TypeOf(kind)).IsInstanceOfType(child))
            return $"is a {child?.GetType().Name ?? "gap"}";
        return members.Contains(child) || (made is UIButton && child.Name is "title" or "icon") ? null : "has no member";
    }

    private static Type TypeOf(string name) => typeof(UIBindings).Assembly.GetType("Quillmoor." + name.Replace('/', '+'), throwOnError: true)!;

    private static string? UrlOf(Type type) => type.GetField("Url", BindingFlags.Public | BindingFlags.Static)?.GetRawConstantValue() as string;

    private static int Number(string digits) => int.Parse(digits, CultureInfo.InvariantCulture);
}
