namespace Quillmoor.Engine.Generators;

/// <summary>What the typed class needs to know of one layout file.</summary>
internal sealed record LayoutFile(
    string Path, LayoutName Name, Items<Member> Members, Items<Target> Targets, Items<Problem> Problems);

/// <summary>A component as other files see it. The file "package" stands for the package itself, with its id as item.</summary>
internal sealed record LayoutName(string Package, string Component, string Root, string Item)
{
    public string Address => $"{Package}/{Component}";
}

/// <summary>A named child, controller or transition at its position.</summary>
internal sealed record Member(string Name, MemberKind Kind, string Element, string? Use, int Index, Spot Spot);

internal enum MemberKind
{
    Child, Controller, Transition,
}

/// <summary>Another component that the layout names; without a kind it may have any root.</summary>
internal sealed record Target(string Address, string? Kind, Spot Spot);

internal sealed record Problem(ProblemKind Kind, string Text, Spot Spot);

/// <summary>A place in the file, counted from 0.</summary>
internal sealed record Spot(int Line, int Column);
