/*
 * Writes the files of a folder as a gzip-compressed tar archive, all below one top folder. The
 * data passes from the TarWriter through the GZipStream to the file, and the reverse order of
 * disposal completes each layer before the one below it closes.
 */
using System.Formats.Tar;
using System.IO.Compression;

namespace Quillmoor.ContentPacker;

/// <summary>Packs a published folder into an archive, because a copied folder can lose the permission to run the program.</summary>
internal static class ArchivePacker
{
    private const UnixFileMode Readable = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.GroupRead | UnixFileMode.OtherRead;
    /// <summary>
    /// The two modes are 644 and 755 in octal. Only files with the program's name get the second.
    /// </summary>
    private const UnixFileMode Runnable = Readable | UnixFileMode.UserExecute | UnixFileMode.GroupExecute | UnixFileMode.OtherExecute;

    public static void Pack(string folder, string target, string program)
    {
        using var file = File.Create(target);
        using var packed = new GZipStream(file, CompressionLevel.Fastest);
        using var archive = new TarWriter(packed);
        // The order of a file system can differ between machines, so the paths are sorted.
        foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            using var content = File.OpenRead(path);
            archive.WriteEntry(new PaxTarEntry(TarEntryType.RegularFile, $"Quillmoor/{Path.GetRelativePath(folder, path).Replace('\\', '/')}")
            {
                DataStream = content,
                Mode = Path.GetFileName(path) == program ? Runnable : Readable,
                ModificationTime = File.GetLastWriteTimeUtc(path),
            });
        }
    }
}
