using Quillmoor.Engine;
using Xunit;

[assembly: AssemblyFixture(typeof(Quillmoor.Tests.TestFolders))]

namespace Quillmoor.Tests;

/// <summary>Takes the homes of all played games away after the last test: the runner counts a process that ends late as failed.</summary>
public sealed class TestFolders : IDisposable
{
    public void Dispose() => TemporaryFolder.DeleteAll();
}
