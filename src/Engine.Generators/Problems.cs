using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Quillmoor.Engine.Generators;

internal enum ProblemKind
{
    Malformed = 1, DuplicateName, UnknownTarget, HidesMember, UnknownWord, UnknownPage, MissingPackage,
}

/// <summary>Reports errors in layouts as compiler errors.</summary>
internal static class Problems
{
    private static readonly Dictionary<ProblemKind, DiagnosticDescriptor> Descriptors = new()
    {
        [ProblemKind.Malformed] = Describe(ProblemKind.Malformed, "The layout is not well-formed XML"),
        [ProblemKind.DuplicateName] = Describe(ProblemKind.DuplicateName, "Two parts of a layout have one name"),
        [ProblemKind.UnknownTarget] = Describe(ProblemKind.UnknownTarget, "The layout names something that does not exist"),
        [ProblemKind.HidesMember] = Describe(ProblemKind.HidesMember, "A name would hide a member of the base class"),
        [ProblemKind.UnknownWord] = Describe(ProblemKind.UnknownWord, "Layouts have no such element or attribute"),
        [ProblemKind.UnknownPage] = Describe(ProblemKind.UnknownPage, "A condition names an unknown controller or page"),
        [ProblemKind.MissingPackage] = Describe(ProblemKind.MissingPackage, "A folder of layouts needs a package.xml"),
    };

    public static Diagnostic At(string path, Problem problem)
    {
        var start = new LinePosition(problem.Spot.Line, problem.Spot.Column);
        return Diagnostic.Create(Descriptors[problem.Kind], Location.Create(path, default, new LinePositionSpan(start, start)), problem.Text);
    }

    private static DiagnosticDescriptor Describe(ProblemKind kind, string title) =>
        new($"LAYOUT{(int)kind}", title, "{0}", "Layouts", DiagnosticSeverity.Error, isEnabledByDefault: true);
}
