extern alias Packer;

using Packer::Quillmoor.ContentPacker;
using Quillmoor.Engine;
using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class VersionUpdateTests
{
    private const string Server = "http://updates.example/";
    private readonly string home = TemporaryFolder.Create();
    private readonly string folder = TemporaryFolder.Create();
    private readonly List<string> asked = [];
    private string? damaged;

    private string SettingsFile => Path.Combine(home, "settings.json");

    [Theory]
    [InlineData(0, "0B")]
    [InlineData(1023, "1023B")]
    [InlineData(1024, "1K")]
    [InlineData(1500, "2K")]
    [InlineData(1048575, "1024K")]
    [InlineData(1048576, "1M")]
    [InlineData(5500000, "5M")]
    public void Sizes_are_shown_with_a_unit(long bytes, string text) => Assert.Equal(text, VersionUpdateMgr.FormatSize(bytes));

    [Fact]
    public void An_update_is_used_once_it_is_complete_and_only_changed_bundles_are_downloaded()
    {
        Publish("1.0.1", "one", "first");
        Assert.Equal("one first", Play(static dialog => dialog.Panel.Main));
        Publish("1.0.2", "one", "second");
        damaged = "data/second.bytes";
        // The first answer accepts the update, the second one plays without it.
        var answers = new Queue<bool>([true, false]);
        Assert.Equal("one first", Play(dialog => answers.Dequeue() ? dialog.Panel.Main : dialog.Panel.Second));
        damaged = null;
        Assert.Equal("one second", Play(static dialog => dialog.Panel.Main));
        Assert.Equal(["data/second.bytes"], asked.Where(static name => name.EndsWith(".bytes", StringComparison.Ordinal)));
        Publish("1.1.3", "another", "program");
        Assert.Equal("one second", Play(static _ => throw new InvalidOperationException("Nothing is left to ask")));
    }

    [Fact]
    public void A_damaged_bundle_brings_back_the_content_of_the_program_until_it_is_repaired()
    {
        Publish("1.0.1", "one", "two");
        Assert.Equal("one two", Play(static dialog => dialog.Panel.Main));
        File.WriteAllText(Directory.GetFiles(home, "second.bytes", SearchOption.AllDirectories).Single(), "damaged");
        damaged = BundleFiles.Version;
        Assert.Equal(" ", Play(static dialog => dialog.Panel.Second));
        damaged = null;
        Assert.Equal("one two", Play(static dialog => dialog.Panel.Main));
    }

    [Fact]
    public void Bundles_of_another_version_of_the_program_are_not_used()
    {
        Publish("1.0.1", "one", "two");
        Assert.Equal("one two", Play(static dialog => dialog.Panel.Main));
        File.WriteAllText(Path.Combine(home, BundleFiles.Version), "version=1.1.9");
        damaged = BundleFiles.Version;
        Assert.Equal(" ", Play(static dialog => dialog.Panel.Second));
    }

    [Theory]
    [InlineData("a\0b=12=0")]
    [InlineData("a=12=9223372036854775807\nb=13=9223372036854775807")]
    [InlineData("a=12=2000000000\nb=13=2000000000")]
    [InlineData("<html lang=\"en\" class=\"a\" id=\"b\">")]
    public void An_invalid_list_of_bundles_does_not_block_the_start(string foreign)
    {
        Publish("1.0.1", "one", "two");
        File.WriteAllText(Path.Combine(folder, "server", PathUtil.GetABFolder(), BundleFiles.List), foreign);
        damaged = foreign.Split('=')[0];
        Assert.Equal(" ", Play(static dialog => dialog.Panel.Second));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("UI")]
    [InlineData("Data")]
    public void An_update_that_crashes_or_lacks_content_is_deleted_by_the_next_start_and_not_offered_again(string? broken)
    {
        var own = Path.Combine(AppContext.BaseDirectory, "content");
        foreach (var file in broken == null ? [] : Directory.GetFiles(Path.Combine(own, broken), "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(folder, "content", Path.GetRelativePath(own, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.WriteAllText(target, "<nothing/>");
        }
        Publish("1.0.1", "bad", "content");
        byte[] killed;
        using (var game = Open())
        {
            AcceptUpdate(game);
            if (broken == null)
                game.LoseServer(12);
            // Give the game time to reach the lobby, and to approve a broken update by mistake.
            game.Advance(broken == null ? 30 : 90);
            killed = SaveSettings(game);
            // An update without tables is not opened, so that the game reaches the lobby with the old content.
            Assert.Equal((broken == "Data", broken == "Data"), (NamesEmptyTables(game), NetState.Instance.IsMainSceneShown && AssetBundleMgr.Instance.GetLoadedABList().Count == 0));
        }
        // Simulates a crash, which leaves the settings as they were.
        if (broken == null)
            File.WriteAllBytes(SettingsFile, killed);
        Assert.Equal(" ", Play(static _ => throw new InvalidOperationException("Nothing is left to ask")));
        Directory.Delete(Path.Combine(folder, "content"), recursive: true);
        Publish("1.0.2", "good", "content");
        Assert.Equal("good content", Play(static dialog => dialog.Panel.Main));
    }

    [Theory]
    [InlineData(true, 0.5, false)]
    [InlineData(false, 30, true)]
    [InlineData(true, 90, true)]
    public void An_update_is_kept_if_the_player_closes_the_game_while_it_loads_or_kills_it_without_a_server_or_a_minute_later(
        bool hasServer, double seconds, bool isKilled)
    {
        Publish("1.0.1", "new", "content");
        byte[] killed;
        using (var game = Open())
        {
            AcceptUpdate(game);
            game.SetServerReachable(hasServer);
            game.Advance(seconds);
            Assert.Equal(seconds > 60, NetState.Instance.IsMainSceneShown);
            killed = SaveSettings(game);
        }
        if (isKilled)
            File.WriteAllBytes(SettingsFile, killed);
        Assert.Equal("new content", Play(static _ => throw new InvalidOperationException("Nothing is left to ask")));
    }

    [Fact]
    public void Packed_pictures_and_bundles_can_be_shipped_with_the_program()
    {
        Directory.CreateDirectory(Path.Combine(folder, "content", "Texture"));
        File.Copy(Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "Texture"), "*.skp", SearchOption.AllDirectories)[0],
            Path.Combine(folder, "content", "Texture", "icon.skp"));
        new BundlePacker(Path.Combine(folder, "content"), PathUtil.GetPlatformName()).Pack(folder, "1.0.1");
        using var host = new HeadlessHost(new RunOptions { HomeFolder = home, ContentFolder = Path.Combine(folder, "program"), Mute = true });
        AppConst.Instance.UseContentPath = false;
        Assert.Equal("Texture/icon", ResourcesLoader.Instance.DecryptSyncLoad<Texture>("Texture/icon")!.Name);
        Assert.Equal([BundleFiles.PakTextures], PakLoader.LoadPakManifest()!.Bundles.Keys);
        Assert.True(new LocalBundles().Unpack(Path.Combine(folder, "program", BundleFiles.Archive)));
    }

    private static bool NamesEmptyTables(HeadlessGame game) =>
        game.Errors.Any(static line => line.Contains("cannot be used: Data/Config/Local_", StringComparison.Ordinal));

    /// <summary>Returns the settings that a crash would leave. Saves them first, because they are saved on another thread.</summary>
    private byte[] SaveSettings(HeadlessGame game)
    {
        game.Host.Run.Settings.Save();
        return File.ReadAllBytes(SettingsFile);
    }

    /// <summary>Starts the game, accepts the update and waits until it is in use or refused.</summary>
    private static void AcceptUpdate(HeadlessGame game)
    {
        game.Start();
        Assert.True(game.Host.AdvanceUntil(() => game.Screen<DialogUI>() is { IsOpen: true }, 60));
        game.Advance(0.5);
        game.Click(game.Screen<DialogUI>()!.Panel.Main);
        Assert.True(game.Host.AdvanceUntil(() => AssetBundleMgr.Instance.GetLoadedABList().Count > 0 || NamesEmptyTables(game), 60));
    }

    /// <summary>Starts the game, answers each question and returns the two words of the content in use.</summary>
    private string Play(Func<DialogUI, UIObject> answer)
    {
        asked.Clear();
        using var game = Open();
        game.Start();
        while (!NetState.Instance.IsMainSceneShown)
        {
            Assert.False(game.Host.Run.IsQuitting);
            Assert.True(game.Host.AdvanceUntil(() => NetState.Instance.IsMainSceneShown || game.Screen<DialogUI>() is { IsOpen: true }, 60));
            game.Advance(0.5);
            if (game.Screen<DialogUI>() is { IsOpen: true } dialog)
                game.Click(answer(dialog));
        }
        var content = game.Host.Run.Resources;
        return $"{content.Load<TextAsset>("Data/First/word")?.Text} {content.Load<TextAsset>("Data/Second/word")?.Text}";
    }

    private HeadlessGame Open() => new(home, values: new Dictionary<string, string>
    {
        ["useContentPath"] = "false",
        ["hotUpdateAssets"] = "true",
        ["updateRootUrl"] = Server,
    })
    {
        Web = Answer,
    };

    private void Publish(string version, string first, string second)
    {
        foreach (var (name, word) in new[] { ("First", first), ("Second", second) })
        {
            Directory.CreateDirectory(Path.Combine(folder, "content", "Data", name));
            File.WriteAllText(Path.Combine(folder, "content", "Data", name, "word.txt"), word);
        }
        new BundlePacker(Path.Combine(folder, "content"), PathUtil.GetPlatformName()).Pack(folder, version);
    }

    private byte[]? Answer(string address)
    {
        var name = address[Server.Length..];
        var file = name.Replace(PathUtil.GetABFolder(), "");
        asked.Add(file);
        return file == damaged ? [1, 2, 3] : File.ReadAllBytes(Path.Combine(folder, "server", name));
    }
}
