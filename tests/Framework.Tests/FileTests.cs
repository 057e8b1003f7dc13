using System.IO.Compression;
using System.Net.Sockets;
using System.Text;

namespace Quillmoor.Tests;

public sealed class FileTests
{
    private readonly string folder = TemporaryFolder.Create();

    [Fact]
    public void Archive_entries_outside_the_folder_are_skipped()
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
    public void A_packed_folder_can_be_unpacked_again()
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

    private static IEnumerable<string> Below(string root) =>
        Directory.EnumerateFileSystemEntries(root, "*", SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(root, path).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
}
