namespace Quillmoor.Engine.Generators;

/// <summary>The content of a layout file that the generated class needs.</summary>
internal sealed record LayoutFile(
    string Path, LayoutName Name, Items<Member> Members, Items<Target> Targets, Items<Problem> Problems);

/// <summary>The names of a component. The file "package" describes the package itself, with the package id as <see cref="Item"/>.</summary>
internal sealed record LayoutName(string Package, string Component, string Root, string Item)
{
    public string Address => $"{Package}/{Component}";
}

/// <summary>A named child, controller or transition.</summary>
internal sealed record Member(string Name, MemberKind Kind, string Element, string? Use, int Index, Spot Spot);

internal enum MemberKind
{
    Child, Controller, Transition,
}

/// <summary>Another component that the layout uses. <see cref="Kind"/> is the root element that it must have, or null for any.</summary>
internal sealed record Target(string Address, string? Kind, Spot Spot);

internal sealed record Problem(ProblemKind Kind, string Text, Spot Spot);

/// <summary>A position in the file, counted from 0.</summary>
internal sealed record Spot(int Line, int Column);
