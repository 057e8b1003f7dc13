using Quillmoor.Engine;
using Xunit;

[assembly: AssemblyFixture(typeof(Quillmoor.Tests.TestFolders))]

namespace Quillmoor.Tests;

/// <summary>Deletes the home folders of all games after the last test. Deleting them at the exit of the process takes so long that the test runner reports a failure.</summary>
public sealed class TestFolders : IDisposable
{
    public void Dispose() => TemporaryFolder.DeleteAll();
}
