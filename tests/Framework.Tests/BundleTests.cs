using System.IO.Compression;
using System.Text;

namespace Quillmoor.Tests;

public sealed class BundleTests : IDisposable
{
    private const string Words = "data/words.bytes";
    private const string Stars = "sprite/stars.bytes";
    private const string Figures = "prefab/figures.bytes";
    private const string Damaged = "audio/drop.bytes";

    private readonly HeadlessHost host = TestHost.Create(content: TemporaryFolder.Create());
    private readonly string folder;
    private readonly byte[] picture;

    public BundleTests()
    {
        TestHost.WritePicture(host.Run.Resources.Folder, "star");
        picture = File.ReadAllBytes(Path.Combine(host.Run.Resources.Folder, "star.png"));
        AppConst.Instance.UseContentPath = false;
        folder = PathUtil.GetABRoot();
        Pack(folder + PathUtil.GetPlatformName(), 0, (BundleFiles.Manifest + ".json",
            Text($$"""{ "{{Words}}": [], "{{Stars}}": [], "{{Figures}}": ["{{Stars}}"], "{{Damaged}}": [] }""")));
        Pack(folder + Words, 0, ("Data/one.txt", Text("1")), ("Data/two.txt", Text("2")));
        Pack(folder + Stars, 0, ("Sprite/star.png", picture));
        Pack(folder + Figures, 0, ("Prefab/figure.xml", Text("""<object><sprite src="Sprite/star"/></object>""")));
        Directory.CreateDirectory(folder + "audio");
        File.WriteAllText(folder + Damaged, "no archive");
        AssetBundleMgr.Instance.InitAssetBundle();
    }

    private static AssetBundleMgr Bundles => AssetBundleMgr.Instance;

    public void Dispose() => host.Dispose();

    [Fact]
    public void Requests_complete_in_order_even_if_one_fails()
    {
        var seen = new List<string?>();
        var words = AssetBundleLoader.Instance.In("Data/Words.bytes");
        words.LoadText("one", text =>
        {
            seen.Add(text?.Text);
            words.LoadText("Data/one", again => seen.Add("again " + again?.Text));
            throw new InvalidOperationException("on purpose");
        });
        words.LoadText("none", text => seen.Add(text?.Text));
        words.LoadText("two", text => seen.Add(text?.Text));
        AssetBundleLoader.Instance.In(Damaged).LoadAudio("drop", sound => seen.Add($"{sound} damaged"));
        Assert.Empty(seen);
        words.LoadText("two", text => seen.Add("at once " + text?.Text), isSync: true);
        AssetBundleLoader.Instance.In("none.bytes").LoadText("one", text => seen.Add($"{text} unknown"));
        host.Advance(0.1);
        Assert.Equal(["at once 2", " unknown", "1", null, "2", "again 1", " damaged"], seen);
        Assert.Equal([(Words, 5), (Damaged, 1)], Bundles.GetLoadedABList().Select(static bundle => (bundle.AbName, bundle.RefCount)));
    }

    [Fact]
    public void A_bundle_closes_if_it_is_unloaded_in_the_callback_of_its_last_request()
    {
        AssetBundleLoader.Instance.In(Words).LoadText("one", _ => Bundles.UnloadAB(Words));
        host.Advance(0.1);
        Assert.Empty(Bundles.GetLoadedABList());
    }

    [Fact]
    public void Dependencies_open_and_close_with_their_bundle()
    {
        Texture? sprite = null;
        AssetBundleLoader.Instance.In(Figures).LoadSprite("figure", found => sprite = found);
        host.Advance(0.1);
        Assert.Equal("Sprite/star", sprite!.Name);
        Assert.NotNull(host.Run.Resources.Load<Texture>("Sprite/star"));
        Assert.Equal([(Stars, 1), (Figures, 1)], Bundles.GetLoadedABList().Select(static bundle => (bundle.AbName, bundle.RefCount)));

        Bundles.UnloadAB(Figures);
        Assert.Empty(Bundles.GetLoadedABList());
        Assert.Null(host.Run.Resources.Load<Texture>("Sprite/star"));

        Bundles.AddResidentAB(Stars);
        AssetBundleLoader.Instance.In(Figures).SyncLoadTemplate("figure");
        Bundles.UnloadAB(Figures);
        Assert.Equal(Stars, Assert.Single(Bundles.GetLoadedABList()).AbName);
        Bundles.UnloadAllLoadedAB();
        Assert.Empty(Bundles.GetLoadedABList());
    }

    [Fact]
    public void A_manifest_with_wrong_dependencies_is_rejected()
    {
        Assert.Throws<FormatException>(() => BundleManifest.Read("""{ "a": ["b"], "b": ["a"] }"""));
        Assert.Throws<FormatException>(() => BundleManifest.Read("""{ "a": ["b"], "b": ["c"], "c": ["a"] }"""));
        Assert.Throws<FormatException>(() => BundleManifest.Read("""{ "a": ["b"] }"""));
    }

    [Fact]
    public void Textures_of_a_pak_are_found_by_their_asset_paths()
    {
        var content = PathUtil.GetStreamingPath();
        Assert.Null(ResourcesLoader.Instance.DecryptSyncLoad<Texture>("Texture/Icon/star"));
        Pack(content + "Pak/ETextureMap.bytes", 111, ("assets/etexturemap.bytes", Text("""{ "AssetNames": { "Texture/Icon/star": "s1" } }""")));
        Pack(content + "_AssetBundles/Android/assets/_res/assetbundle/texture.bytes", 48, ("s1.png", picture));
        Pack(content + "Pak/other.bytes", 6, ("s1.png", picture));
        ResMgr.Instance.Dispose();

        Assert.Equal(10, ResourcesLoader.Instance.DecryptSyncLoad<Texture>("Texture/Icon/star")!.Width);
        Assert.Null(ResourcesLoader.Instance.DecryptSyncLoad<Texture>("Texture/Icon/moon"));
        Assert.NotNull(PakLoader.LoadPakBundle("other.bytes", "äöü"));
        Assert.Null(PakLoader.LoadPakBundle("none.bytes"));
    }

    [Theory]
    [InlineData("data/new.bytes", true)]
    [InlineData("../../settings.json", false)]
    public void An_update_is_installed_as_a_whole_and_only_inside_its_folder(string name, bool isTaken)
    {
        var local = new LocalBundles();
        var (bundle, old) = (Text("new"), new BundleEntry("data/old.bytes", "", 3));
        var entry = new BundleEntry(name, MD5Util.GetStringMD5("new")!, bundle.Length);
        Assert.Equal([entry], local.FindMissing([entry]));
        Assert.Equal(isTaken, Record.Exception(() => local.Add(entry, bundle)) == null);
        if (!isTaken)
            return;
        Assert.Equal([old], local.FindMissing([entry, old]));
        Assert.False(local.AreComplete());

        // Simulates a crash after the first of three moves.
        local.Install(Text("version=1.0.2"), Text($"{name}={entry.Hash}=3"));
        var ready = folder.TrimEnd('/') + ".ready/";
        Directory.CreateDirectory(ready);
        foreach (var (file, place) in new[] { (BundleFiles.List, folder), (BundleFiles.Version, PathUtil.GetResourceRoot()) })
            File.Move(place + file, ready + file);
        Assert.False(local.AreComplete());
        new LocalBundles().FinishInstall();
        Assert.True(local.AreComplete());
        Assert.Equal("version=1.0.2", local.Version);
        Assert.False(Directory.Exists(ready));

        // In the next update, a folder has the name of a former file.
        var inner = entry with { Path = name + "/inner.bytes" };
        local.FindMissing([inner]);
        local.Add(inner, bundle);
        local.Install(Text("version=1.0.3"), Text($"{inner.Path}={inner.Hash}=3"));
        Assert.True(local.AreComplete());
    }

    [Fact]
    public void Only_bundles_are_unpacked_from_the_shipped_archive()
    {
        var local = new LocalBundles();
        var archive = PathUtil.GetStreamingPath() + BundleFiles.Archive;
        Pack(archive, 0, ("settings.json", Text("foreign")), (PathUtil.GetABFolder() + "a.bytes", Text("a")),
            (PathUtil.GetABFolder() + BundleFiles.List, Text($"a.bytes={MD5Util.GetStringMD5("a")}=1")));
        Assert.True(local.Unpack(archive));
        local.Install(Text("version=1.0.1"));
        Assert.True(local.AreComplete());
        Assert.False(File.Exists(PathUtil.GetResourceRoot() + "settings.json"));
        File.WriteAllText(archive, "damaged");
        Assert.False(local.Unpack(archive));
        Assert.True(local.AreComplete());
    }

    private static byte[] Text(string text) => Encoding.UTF8.GetBytes(text);

    private static void Pack(string file, int prefix, params (string Name, byte[] Bytes)[] entries)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var bundle = new MemoryStream();
        using (var archive = new ZipArchive(bundle, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, bytes) in entries)
            {
                using var entry = archive.CreateEntry(name).Open();
                entry.Write(bytes);
            }
        }
        File.WriteAllBytes(file, [.. new byte[prefix], .. bundle.ToArray()]);
    }
}
