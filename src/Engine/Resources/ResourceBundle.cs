using System.IO.Compression;

namespace Quillmoor.Engine;

/// <summary>A ZIP archive of assets. It is read into memory, so that its file can be replaced while the game is running.</summary>
public sealed class ResourceBundle
{
    private readonly ZipArchive archive;
    private readonly ResourceIndex index = new();

    private ResourceBundle(string name, byte[] bytes, int offset)
    {
        Name = name;
        archive = new ZipArchive(new MemoryStream(bytes, offset, bytes.Length - offset, writable: false));
        foreach (var entry in archive.Entries.Where(static entry => entry.Name.Length > 0))
            index.Add(new ResourceFile(entry.FullName, $"{name}/{entry.FullName}", () => Unpack(entry)));
    }

    public string Name { get; }

    public IEnumerable<ResourceFile> Files => index.All;

    /// <summary>Opens the archive that starts at an offset of a file. Returns null and logs an error if it is damaged or missing.</summary>
    public static ResourceBundle? Open(string file, long offset = 0)
    {
        try
        {
            return new ResourceBundle(file, File.ReadAllBytes(file), checked((int)offset));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException
            or OverflowException)
        {
            GameRun.Current.Log.Error($"[Resources]{file} is not a bundle: {e.Message}");
            return null;
        }
    }

    /// <summary>Loads an asset by its path or file name.</summary>
    public object? Load(Type type, string name)
    {
        var store = GameRun.Current.Resources;
        var endings = store.EndingsOf(type);
        var file = index.Find(name, endings) ?? index.All.FirstOrDefault(file => file.Name == name && file.EndsWith(endings));
        return file == null ? null : store.Read(type, file);
    }

    private static byte[] Unpack(ZipArchiveEntry entry)
    {
        using var content = entry.Open();
        using var bytes = new MemoryStream((int)entry.Length);
        content.CopyTo(bytes);
        return bytes.ToArray();
    }
}
