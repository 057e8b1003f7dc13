using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>One file of the content, in a folder or in a bundle.</summary>
public sealed class ResourceFile
{
    private readonly Func<byte[]>? unpack;

    /// <summary>The place is the file on the disk or, with a way to unpack it, what messages call it.</summary>
    internal ResourceFile(string name, string place, Func<byte[]>? unpack = null) =>
        (Path, Ending, Place, this.unpack) = (System.IO.Path.ChangeExtension(name, null), System.IO.Path.GetExtension(name), place, unpack);

    /// <summary>The asset's path, without an ending: "Sprite/Block/star_1".</summary>
    public string Path { get; }

    /// <summary>".png"</summary>
    public string Ending { get; }

    /// <summary>Where a person finds it.</summary>
    public string Place { get; }

    /// <summary>The last part of the path.</summary>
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

    /// <summary>A file on the disk is read only where it is looked at.</summary>
    internal SKData ReadData() => unpack == null ? SKData.Create(Place) : SKData.CreateCopy(unpack());
}

/// <summary>Files by path without ending.</summary>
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

    /// <summary>The file with the first ending that there is; of two the later one.</summary>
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
