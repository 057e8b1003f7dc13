namespace Quillmoor.Engine;

/// <summary>Creates folders for tests and tools. They are deleted when the process ends.</summary>
public static class TemporaryFolder
{
    private static readonly string Root = CreateRoot();
    private static int count;

    public static string Create() => Directory.CreateDirectory(Path.Combine(Root, $"{Interlocked.Increment(ref count)}")).FullName;

    /// <summary>Deletes the folders early. Use this if there are thousands of files, because the time at the end of the process is limited.</summary>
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
