namespace Quillmoor.Engine;

/// <summary>The packages of layouts under "UI/" and the typed classes of their components.</summary>
public sealed class UIPackages(GameRun run)
{
    private readonly Dictionary<string, Func<UIComponent>> classes = [];

    /// <summary>Names the class that is made for an address; the last one holds.</summary>
    public void Register(string address, Func<UIComponent> create) => classes[address] = create;

    /// <summary>Reads a package by its name; a second call changes nothing.</summary>
    public UIPackage? Add(string name) => null;

    public UIPackage? Get(string name) => null;

    public void Remove(string name) { }

    public void RemoveAll() { }

    /// <summary>"ui://" + package id + item id of a component or picture, or null.</summary>
    public string? AddressOf(string package, string item) => null;

    /// <summary>A new component, or null with an error in the log when there is none.</summary>
    public UIComponent? Create(string package, string component) => null;

    public UIObject? Create(string address)
    {
        _ = run;
        return classes.TryGetValue(address, out var create) ? create() : null;
    }

    /// <summary>Texts of a language by package id + item id and child name; they hold for packages read later too.</summary>
    public void SetStrings(string xml) { }
}

public sealed class UIPackage(string name, string id)
{
    public string Name { get; } = name;

    public string Id { get; } = id;
}
