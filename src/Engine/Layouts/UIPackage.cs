namespace Quillmoor.Engine;

/// <summary>A folder of layouts, and the names of its images.</summary>
public sealed class UIPackage(string name, string id)
{
    private readonly Dictionary<string, UILayout> layouts = [];
    private readonly Dictionary<string, string> pictures = [];
    private readonly Dictionary<string, string> sources = [];

    public string Name { get; } = name;

    public string Id { get; } = id;

    public IEnumerable<string> Components => layouts.Keys;

    /// <summary>Names of other packages whose components are used in this one.</summary>
    public HashSet<string> Dependencies { get; } = [];

    internal IReadOnlyDictionary<string, UILayout> Layouts => layouts;

    /// <summary>The item id of each image name.</summary>
    internal IReadOnlyDictionary<string, string> Pictures => pictures;

    /// <summary>The image path of each item id.</summary>
    internal IReadOnlyDictionary<string, string> PicturesByItem => sources;

    /// <summary>Layout files that have not been read yet.</summary>
    internal Queue<ResourceFile> Unread { get; init; } = [];

    internal void Add(UILayout layout) => layouts[layout.Name] = layout;

    internal void AddPicture(string name, string? item, string source) => sources[pictures[name] = item ?? name] = source;
}
