using System.IO.Compression;

namespace Quillmoor;

/// <summary>Unpacks archives and packs folders. Entry names are UTF-8.</summary>
public static class ZipArchiveUtil
{
    /// <summary>An entry that would lie outside the folder is left out; false when the archive is missing or cannot be read.</summary>
    public static bool Unzip(string zipPath, string outFolder)
    {
        if (!File.Exists(zipPath))
            return false;
        try
        {
            var folder = Path.GetFullPath(Directory.CreateDirectory(outFolder).FullName) + Path.DirectorySeparatorChar;
            using var archive = ZipFile.OpenRead(zipPath);
            foreach (var entry in archive.Entries)
            {
                var target = Path.GetFullPath(Path.Combine(folder, entry.FullName.Replace('\\', '/')));
                if (entry.FullName.Length > 0 && target.StartsWith(folder, StringComparison.Ordinal))
                    Extract(entry, target);
            }
            return true;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            LogUtil.LogError(e);
            return false;
        }
    }

    /// <summary>Packs a folder under its own name, without ".meta" files.</summary>
    public static bool ZipFolder(string folder, string zipPath)
    {
        if (!Directory.Exists(folder))
            return false;
        try
        {
            var above = Path.GetDirectoryName(Path.GetFullPath(folder).TrimEnd(Path.DirectorySeparatorChar))!;
            using var archive = new ZipArchive(File.Create(zipPath), ZipArchiveMode.Create);
            foreach (var path in Directory.EnumerateFileSystemEntries(folder, "*", SearchOption.AllDirectories).Prepend(folder))
            {
                var name = Path.GetRelativePath(above, path).Replace('\\', '/');
                if (Directory.Exists(path))
                    archive.CreateEntry(name + "/");
                else if (Path.GetExtension(path) != ".meta")
                    archive.CreateEntryFromFile(path, name);
            }
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError(e);
            return false;
        }
    }

    private static void Extract(ZipArchiveEntry entry, string target)
    {
        if (entry.FullName.EndsWith('/') || entry.FullName.EndsWith('\\'))
        {
            Directory.CreateDirectory(target);
            return;
        }
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        entry.ExtractToFile(target, overwrite: true);
    }
}
