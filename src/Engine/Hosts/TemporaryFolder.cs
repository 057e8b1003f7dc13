namespace Quillmoor.Engine;

/// <summary>Folders for games that nobody plays on; all of them go when the process ends.</summary>
public static class TemporaryFolder
{
    private static readonly string Root = CreateRoot();
    private static int count;

    /// <summary>A new, empty folder.</summary>
    public static string Create() => Directory.CreateDirectory(Path.Combine(Root, $"{Interlocked.Increment(ref count)}")).FullName;

    private static string CreateRoot()
    {
        var root = Directory.CreateTempSubdirectory("quillmoor-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(root, recursive: true);
        return root;
    }
}
