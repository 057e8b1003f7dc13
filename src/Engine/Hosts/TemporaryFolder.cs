namespace Quillmoor.Engine;

/// <summary>Folders for games that nobody plays on; all of them go when the process ends.</summary>
public static class TemporaryFolder
{
    private static readonly string Root = CreateRoot();
    private static int count;

    /// <summary>A new, empty folder.</summary>
    public static string Create() => Directory.CreateDirectory(Path.Combine(Root, $"{Interlocked.Increment(ref count)}")).FullName;

    /// <summary>For whoever has made thousands of files and must end in time.</summary>
    public static void DeleteAll()
    {
        if (Directory.Exists(Root))
            Directory.Delete(Root, recursive: true);
    }

    private static string CreateRoot()
    {
        var root = Directory.CreateTempSubdirectory("quillmoor-").FullName;
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => DeleteAll();
        return root;
    }
}
