using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Quillmoor.Engine.Generators;

/// <summary>Generates a class for each layout file, grouped by package, and the code that registers them.</summary>
[Generator]
public sealed class LayoutGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider
            .Where(static file => IsLayout(file.Path))
            .Select(static (file, cancel) => LayoutReader.Read(file.Path, file.GetText(cancel)?.ToString() ?? ""));

        var names = files.Select(static (file, _) => file.Name).Collect().Select(static (all, _) =>
            new Items<LayoutName>(all.OrderBy(name => name.Package, StringComparer.Ordinal).ThenBy(name => name.Component, StringComparer.Ordinal)));
        var taken = context.CompilationProvider.Select(static (compilation, _) => BaseMembers(compilation));
        var space = context.AnalyzerConfigOptionsProvider.Select(static (options, _) =>
            options.GlobalOptions.TryGetValue("build_property.RootNamespace", out var root) && root != "" ? root : "Layouts");

        context.RegisterSourceOutput(
            files.Combine(names).Combine(taken).Combine(space),
            static (output, all) => WriteComponent(output, all.Left.Left.Left, all.Left.Left.Right, all.Left.Right, all.Right));
        context.RegisterSourceOutput(
            names.Combine(space),
            static (output, all) => output.AddSource("Packages.g.cs", SourceText.From(LayoutWriter.Packages(all.Left, all.Right), Encoding.UTF8)));
    }

    private static bool IsLayout(string path) =>
        path.EndsWith(".xml", StringComparison.OrdinalIgnoreCase) && Path.GetFileName(Path.GetDirectoryName(Path.GetDirectoryName(path))) == "UI";

    private static void WriteComponent(SourceProductionContext output, LayoutFile file, Items<LayoutName> names, Items<string> taken, string space)
    {
        foreach (var problem in file.Problems.Concat(FindProblems(file, names, taken)))
            output.ReportDiagnostic(Problems.At(file.Path, problem));
        if (file.Name.Component != "package")
            output.AddSource($"{file.Name.Package}.{file.Name.Component}.g.cs", SourceText.From(LayoutWriter.Component(file, names, space), Encoding.UTF8));
    }

    private static IEnumerable<Problem> FindProblems(LayoutFile file, Items<LayoutName> names, Items<string> taken)
    {
        if (!names.Any(name => name.Package == file.Name.Package && name.Component == "package"))
            yield return new Problem(ProblemKind.MissingPackage, $"The package {file.Name.Package} has no package.xml", new Spot(0, 0));
        foreach (var target in file.Targets)
        {
            var found = names.FirstOrDefault(name => name.Address == target.Address);
            if (found == null)
                yield return new Problem(ProblemKind.UnknownTarget, $"There is no component '{target.Address}'", target.Spot);
            else if (target.Kind != null && target.Kind != found.Root)
                yield return new Problem(ProblemKind.UnknownTarget, $"'{target.Address}' is a <{found.Root}>, not a <{target.Kind}>", target.Spot);
        }
        foreach (var member in file.Members.Where(member => taken.Contains($"{file.Name.Root}.{member.Name}") || member.Name == file.Name.Component))
            yield return new Problem(ProblemKind.HidesMember, $"'{member.Name}' is a member of the base class already", member.Spot);
    }

    /// <summary>Returns the member names of the base classes in the form "button.Title".</summary>
    private static Items<string> BaseMembers(Compilation compilation)
    {
        var members = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var root in LayoutWords.Roots.Keys)
        {
            members.UnionWith(new[] { $"{root}.Url", $"{root}.CreateInstance" });
            for (var type = compilation.GetTypeByMetadataName(LayoutWords.ClassOf(root).Substring("global::".Length)); type != null; type = type.BaseType)
                members.UnionWith(type.GetMembers().Where(IsInherited).Select(member => $"{root}.{member.Name}"));
        }
        return new Items<string>(members);
    }

    /// <summary>Returns true if generated classes inherit the member. Internal members do not count, although some compiler modes list them.</summary>
    private static bool IsInherited(ISymbol member) =>
        member.DeclaredAccessibility is Accessibility.Public or Accessibility.Protected or Accessibility.ProtectedOrInternal;
}
