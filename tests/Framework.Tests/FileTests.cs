using System.IO.Compression;
using System.Net.Sockets;
using System.Text;

namespace Quillmoor.Tests;

public sealed class FileTests
{
    private readonly string folder = TemporaryFolder.Create();

    [Fact]
    public void An_archive_never_writes_outside_its_folder()
    {
        var zip = Path.Combine(folder, "a.zip");
        using (var archive = ZipFile.Open(zip, ZipArchiveMode.Create))
        {
            foreach (var name in new[] { @"a\b.txt", "../x.txt", "/y.txt", "empty/" })
                using (archive.CreateEntry(name).Open()) { }
        }
        Assert.True(ZipArchiveUtil.Unzip(zip, Path.Combine(folder, "out")));
        Assert.Equal(["a.zip", "out", "out/a", "out/a/b.txt", "out/empty"], Below(folder));
        Assert.False(ZipArchiveUtil.Unzip(Path.Combine(folder, "lost.zip"), Path.Combine(folder, "lost")));
    }

    [Fact]
    public void A_packed_folder_comes_back_as_it_was()
    {
        var source = Directory.CreateDirectory(Path.Combine(folder, "in", "deep")).Parent!.FullName;
        File.WriteAllText(Path.Combine(source, "deep", "x.txt"), "x");
        File.WriteAllText(Path.Combine(source, "x.txt.meta"), "");
        var zip = Path.Combine(folder, "in.zip");
        Assert.True(ZipArchiveUtil.ZipFolder(source + "/", zip));
        Assert.True(ZipArchiveUtil.Unzip(zip, Path.Combine(folder, "out")));
        Assert.Equal(["in", "in/deep", "in/deep/x.txt"], Below(Path.Combine(folder, "out")));
        Assert.Equal(MD5Util.GetStringMD5("x"), MD5Util.GetFileMD5(Path.Combine(folder, "out/in/deep/x.txt")));
    }

    [Theory]
    [InlineData("Prefab/Bg/Board", "Prefab/Bg.bytes")]
    [InlineData("Audio/Item_click", "Audio/Item_click.bytes")]
    [InlineData("DynamicFont/hobo", "DynamicFont/DynamicFont.bytes")]
    [InlineData("Shader/x", "shared/staticshared.bytes")]
    public void Each_asset_has_its_bundle(string path, string bundle) => Assert.Equal((bundle, path.Split('/')[^1]), ResMgr.SplitAssetPath(path));

    [Fact]
    public void A_download_goes_into_its_file_and_a_refusal_leaves_the_file_empty()
    {
        using var host = TestHost.Create();
        using var server = new TcpListener(System.Net.IPAddress.Loopback, 0);
        server.Start();
        foreach (var (status, body) in new[] { ("200 OK", "abc"), ("404 Not Found", "") })
        {
            var path = Path.Combine(folder, "body");
            var handler = new FileDownloadHandler(path);
            var result = host.Run.Network.Send(new WebRequest($"http://{server.LocalEndpoint}/") { Handler = handler });
            using (var client = server.AcceptTcpClient())
            {
                client.GetStream().ReadExactly(new byte[4]);
                client.GetStream().Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: 3\r\nConnection: close\r\n\r\nabc"));
                Assert.True(SpinWait.SpinUntil(() =>
                {
                    host.Advance(0.01);
                    return result.IsDone;
                }, 10000));
            }
            Assert.Equal((body, body.Length / 3f), (File.ReadAllText(path), handler.GetDownloadProgress()));
        }
    }

    private static IEnumerable<string> Below(string root) =>
        Directory.EnumerateFileSystemEntries(root, "*", SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(root, path).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
}
