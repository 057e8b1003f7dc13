namespace Quillmoor.Bench;

/// <summary>A home folder for one run.</summary>
internal sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("quillmoor-bench-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
