using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>A file of the content, in a folder or in a bundle.</summary>
public sealed class ResourceFile
{
    private readonly Func<byte[]>? unpack;

    /// <summary>
    /// Creates a file with a location (<paramref name="place"/>). If <paramref name="unpack"/> is given, the location is only a name for messages.
    /// Otherwise it is the path on the disk.
    /// </summary>
    internal ResourceFile(string name, string place, Func<byte[]>? unpack = null) =>
        (Path, Ending, Place, this.unpack) = (System.IO.Path.ChangeExtension(name, null), System.IO.Path.GetExtension(name), place, unpack);

    /// <summary>Path without extension: "Sprite/Block/star_1".</summary>
    public string Path { get; }

    /// <summary>File extension, for example ".png".</summary>
    public string Ending { get; }

    /// <summary>The location for messages.</summary>
    public string Place { get; }

    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    public override string ToString() => Place;

    public bool EndsWith(params ReadOnlySpan<string> endings)
    {
        foreach (var ending in endings)
        {
            if (Ending.Equals(ending, StringComparison.OrdinalIgnoreCase))
                return true;
        }
        return false;
    }

    public byte[] ReadBytes() => unpack?.Invoke() ?? File.ReadAllBytes(Place);

    public Stream Open() => unpack == null ? File.OpenRead(Place) : new MemoryStream(unpack(), writable: false);

    internal XElement ReadXml()
    {
        using var stream = Open();
        return XDocument.Load(stream, LoadOptions.SetLineInfo).Root!;
    }

    /// <summary>Maps a file on the disk into memory instead of reading all of it.</summary>
    internal SKData ReadData() => unpack == null ? SKData.Create(Place) : SKData.CreateCopy(unpack());
}

/// <summary>An index of files by their path without extension.</summary>
internal sealed class ResourceIndex
{
    private readonly Dictionary<string, List<ResourceFile>> files = new(StringComparer.Ordinal);

    public IEnumerable<ResourceFile> All => files.Values.SelectMany(static same => same);

    public void Add(ResourceFile file)
    {
        if (!files.TryGetValue(file.Path, out var same))
            files[file.Path] = same = [];
        same.Add(file);
    }

    public void Remove(ResourceFile file) => files.GetValueOrDefault(file.Path)?.Remove(file);

    /// <summary>Returns the file with the first available extension. If several bundles contain it, the one that was added last wins.</summary>
    public ResourceFile? Find(string path, ReadOnlySpan<string> endings)
    {
        if (!files.TryGetValue(path, out var same))
            return null;
        foreach (var ending in endings)
        {
            if (same.FindLast(file => file.EndsWith(ending)) is { } found)
                return found;
        }
        return null;
    }
}
