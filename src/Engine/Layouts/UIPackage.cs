namespace Quillmoor.Engine;

/// <summary>A folder of layouts and the pictures that code finds by name in it.</summary>
public sealed class UIPackage(string name, string id)
{
    private readonly Dictionary<string, UILayout> layouts = [];
    private readonly Dictionary<string, string> pictures = [];
    private readonly Dictionary<string, string> sources = [];

    public string Name { get; } = name;

    public string Id { get; } = id;

    /// <summary>The names of its components.</summary>
    public IEnumerable<string> Components => layouts.Keys;

    /// <summary>The other packages whose components it uses.</summary>
    public HashSet<string> Dependencies { get; } = [];

    internal IReadOnlyDictionary<string, UILayout> Layouts => layouts;

    /// <summary>Item ids by name.</summary>
    internal IReadOnlyDictionary<string, string> Pictures => pictures;

    /// <summary>Paths by item id.</summary>
    internal IReadOnlyDictionary<string, string> PicturesByItem => sources;

    /// <summary>Its layouts that nobody has read yet.</summary>
    internal Queue<ResourceFile> Unread { get; init; } = [];

    internal void Add(UILayout layout) => layouts[layout.Name] = layout;

    internal void AddPicture(string name, string? item, string source) => sources[pictures[name] = item ?? name] = source;
}
