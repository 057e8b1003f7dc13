using System.IO.Compression;
using ICSharpCode.SharpZipLib;
using ICSharpCode.SharpZipLib.Checksum;
using ICSharpCode.SharpZipLib.Zip;
using ZipFile = ICSharpCode.SharpZipLib.Zip.ZipFile;

namespace Quillmoor;

/// <summary>Packs and unpacks zip archives. Entry names are UTF-8.</summary>
public static class ZipArchiveUtil
{
    /// <summary>
    /// Unpacks an archive. Returns false and unpacks nothing if it is missing, damaged or has another password. Entries that lead outside the
    /// folder are skipped.
    /// </summary>
    public static bool Unzip(string zipPath, string outFolder, string? password = null)
    {
        if (!File.Exists(zipPath))
            return false;
        try
        {
            Directory.CreateDirectory(outFolder);
            using var archive = new ZipFile(zipPath) { Password = password };
            if (!archive.Cast<ZipEntry>().All(entry => IsReadable(archive, entry)))
                throw new IOException($"'{zipPath}' is damaged or has another password.");
            foreach (ZipEntry entry in archive)
            {
                if (PathUtil.Inside(outFolder, entry.Name) is { } target)
                    Extract(archive, entry, target);
            }
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or SharpZipBaseException)
        {
            LogUtil.LogError(e);
            return false;
        }
    }

    /// <summary>Packs a folder, including its name, without ".meta" files.</summary>
    public static bool ZipFolder(string folder, string zipPath)
    {
        if (!Directory.Exists(folder))
            return false;
        try
        {
            folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
            using var archive = new ZipArchive(File.Create(zipPath), ZipArchiveMode.Create);
            foreach (var path in Directory.EnumerateFileSystemEntries(folder, "*", SearchOption.AllDirectories).Prepend(folder))
            {
                var name = Path.GetRelativePath(Path.GetDirectoryName(folder)!, path).Replace('\\', '/');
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

    /// <summary>
    /// Returns true if the entry can be read completely. Compares checksums, because a wrong password is not always reported. AES entries check
    /// themselves.
    /// </summary>
    private static bool IsReadable(ZipFile archive, ZipEntry entry)
    {
        if (!entry.IsFile || entry.Name.Contains('\0'))
            return entry.IsDirectory;
        var sum = new Crc32();
        var part = new byte[16 << 10];
        using var content = archive.GetInputStream(entry);
        for (int count; (count = content.Read(part)) > 0;)
            sum.Update(new ArraySegment<byte>(part, 0, count));
        return entry.AESKeySize > 0 || sum.Value == entry.Crc;
    }

    private static void Extract(ZipFile archive, ZipEntry entry, string target)
    {
        if (entry.IsDirectory || target.EndsWith(Path.DirectorySeparatorChar))
        {
            Directory.CreateDirectory(target);
            return;
        }
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        using var content = archive.GetInputStream(entry);
        using var file = File.Create(target);
        content.CopyTo(file);
    }
}
