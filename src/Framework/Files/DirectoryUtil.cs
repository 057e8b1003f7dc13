namespace Quillmoor;

public static class DirectoryUtil
{
    /// <summary>Deletes the content of a folder, but not the folder.</summary>
    public static void Clear(string path)
    {
        foreach (var file in Directory.GetFiles(path))
            File.Delete(file);
        foreach (var folder in Directory.GetDirectories(path))
            Directory.Delete(folder, recursive: true);
    }
}
