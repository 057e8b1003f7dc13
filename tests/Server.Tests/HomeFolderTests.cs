using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

public sealed class HomeFolderTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("quillmoor-").FullName;

    private string Former => Path.Combine(root, "former");

    private string Home => Path.Combine(root, "new", "home");

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void The_folder_of_an_earlier_version_is_migrated_as_soon_as_possible()
    {
        using (var running = new StoreFile(Former).Open().Store)
            Assert.False(EarlierVersions.MigrateFolder(Former, Home));
        File.WriteAllText(Path.Combine(root, "new"), "in the way");
        Assert.False(EarlierVersions.MigrateFolder(Former, Home));
        Assert.True(File.Exists(Path.Combine(Former, "server.db")));

        File.Delete(Path.Combine(root, "new"));
        Assert.True(EarlierVersions.MigrateFolder(Former, Home));
        Assert.True(File.Exists(Path.Combine(Home, "server.db")));
        Assert.False(Directory.Exists(Former));
    }

    [Fact]
    public void The_target_of_a_link_is_migrated_too()
    {
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(root, "disk")).FullName, "settings.json"), "old");
        Directory.CreateSymbolicLink(Former, "disk");
        Assert.True(EarlierVersions.MigrateFolder(Former, Home));
        Assert.Equal("old", File.ReadAllText(Path.Combine(Home, "settings.json")));
    }

    [Fact]
    public void The_rest_of_an_old_folder_never_replaces_the_new_one()
    {
        foreach (var isCopied in (bool[])[true, false])
        {
            Directory.CreateDirectory(Former);
            Directory.CreateDirectory(Home);
            File.WriteAllText(Path.Combine(Former, "settings.json"), "old");
            File.WriteAllText(Path.Combine(Home, "settings.json"), "new");
            if (isCopied)
                File.WriteAllText(Path.Combine(Home, "taken"), "");
            Assert.True(EarlierVersions.MigrateFolder(Former, Home));
            Assert.Equal("new", File.ReadAllText(Path.Combine(Home, "settings.json")));
            Assert.Equal(!isCopied, Directory.Exists(Former));
        }
    }

    [Fact]
    public void A_file_that_cannot_be_read_is_found_before_anything_is_written()
    {
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(root, "Data")).FullName, "User.bytes");
        using (File.Open(file, FileMode.Create, FileAccess.ReadWrite, FileShare.None))
            Assert.Equal(file, HomeFolder.FindUnreadable(root));
        Assert.Null(HomeFolder.FindUnreadable(root));
    }

    [Fact]
    public void A_folder_that_the_system_does_not_show_may_exist()
    {
        // `closed` is a link to itself, so opening it fails like a folder without permission. `away` points to a missing disk.
        var closed = File.CreateSymbolicLink(Path.Combine(root, "closed"), Path.Combine(root, "closed")).FullName;
        var away = File.CreateSymbolicLink(Path.Combine(root, "away"), Path.Combine(root, "disk", "away")).FullName;
        foreach (var hidden in (string[])[Path.Combine(closed, "home"), away, Path.Combine(away, "home")])
        {
            Assert.Equal(hidden, HomeFolder.FindUnreadable(hidden));
            Assert.False(EarlierVersions.MigrateFolder(hidden, Home));
            var (store, health) = new StoreFile(hidden).Read();
            store.Dispose();
            Assert.Equal(StoreHealth.Unreadable, health);
        }
        Assert.Null(HomeFolder.FindUnreadable(Path.Combine(root, "nobody", "home")));
    }
}
