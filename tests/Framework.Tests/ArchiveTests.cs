using ICSharpCode.SharpZipLib.Zip;

namespace Quillmoor.Tests;

public sealed class ArchiveTests
{
    /// <summary>An archive of another program. It contains "a.txt" with "text" and has the password "pass".</summary>
    private const string Common =
        "UEsDBAoACQAAAHSQnl3Hp4s7EAAAAAQAAAAFAAAAYS50eHRHZ/U5nySg4M7/zzdycAlaUEsHCMenizsQAAAABAAAAFBLAQIeAwoACQAAAHSQnl3Hp4s7EAAA" +
        "AAQAAAAFAAAAAAAAAAEAAACkgQAAAABhLnR4dFBLBQYAAAAAAQABADMAAABDAAAAAAA=";

    private readonly string folder = TemporaryFolder.Create();

    [Theory]
    [InlineData("a.txt", null, null, true)]
    [InlineData("a.txt", "pass", "pass", true)]
    [InlineData("a.txt", "pass", "other", false)]
    [InlineData("a.txt", "pass", null, false)]
    [InlineData("a\0.txt", null, null, false)]
    public void An_archive_is_unpacked_only_with_its_password(string name, string? password, string? tried, bool isDone)
    {
        using var host = TestHost.Create();
        var (zip, target) = (Path.Combine(folder, "a.zip"), Path.Combine(folder, "out/"));
        using (var output = new ZipOutputStream(File.Create(zip)) { Password = password })
        {
            output.PutNextEntry(new ZipEntry(name));
            output.Write("text"u8);
            output.CloseEntry();
        }
        Assert.Equal(isDone, ZipArchiveUtil.Unzip(zip, target, tried));
        Assert.Equal(isDone ? ["text"] : [], Directory.GetFiles(target).Select(File.ReadAllText));
        Assert.Equal(isDone ? 0 : 1, host.Lines.Count);
    }

    [Theory]
    [InlineData("pass", true)]
    [InlineData("other", false)]
    public void An_encrypted_archive_of_another_program_can_be_unpacked(string tried, bool isDone)
    {
        using var host = TestHost.Create();
        var zip = Path.Combine(folder, "a.zip");
        File.WriteAllBytes(zip, Convert.FromBase64String(Common));
        Assert.Equal(isDone, ZipArchiveUtil.Unzip(zip, folder, tried));
        Assert.Equal(isDone, File.Exists(Path.Combine(folder, "a.txt")));
    }

    [Fact]
    public void RecreateDirectory_deletes_only_the_content_of_a_folder()
    {
        Directory.CreateDirectory(Path.Combine(folder, "a/b"));
        File.WriteAllText(Path.Combine(folder, "a/b/c"), "");
        File.WriteAllText(Path.Combine(folder, "d"), "");
        PathUtil.RecreateDirectory(folder);
        Assert.Empty(Directory.GetFileSystemEntries(folder));
    }
}
