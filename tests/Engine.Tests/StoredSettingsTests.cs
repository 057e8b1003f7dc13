using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class StoredSettingsTests
{
    private readonly string home = TemporaryFolder.Create();

    [Fact]
    public void Values_are_saved_automatically_and_restored_after_a_restart()
    {
        using (var host = TestHost.Create(home))
        {
            var settings = host.Run.Settings;
            settings.SetInt("int", -7);
            settings.SetFloat("whole", 3);
            settings.SetFloat("broken", double.NaN);
            settings.SetText("text", "half a pair \ud800, 漢字");
            host.Advance(2);
            Assert.True(SpinWait.SpinUntil(() => File.Exists(Path.Combine(home, "settings.json")), 60_000));
            settings.SetFloat("late", 0.25);
            settings.Save(waitsForDisk: false);
            File.Delete(Path.Combine(home, "settings.json"));
            host.Advance(2);
            Assert.True(SpinWait.SpinUntil(() => File.Exists(Path.Combine(home, "settings.json")), 60_000));
            settings.Delete("int");
        }
        using var again = TestHost.Create(home);
        var read = again.Run.Settings;
        Assert.Equal((3, 0, 0.25, 5), (read.GetFloat("whole"), read.GetFloat("broken", 1), read.GetFloat("late"), read.GetInt("int", 5)));
        Assert.Equal("half a pair \ufffd, 漢字", read.GetText("text"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[1]")]
    [InlineData("{\"a\":")]
    [InlineData("{\"a\":1,\"a\":2}")]
    public void A_damaged_file_is_replaced_by_the_copy_before_it(string damaged)
    {
        foreach (var value in (int[])[1, 2])
        {
            using var host = TestHost.Create(home);
            host.Run.Settings.SetInt("a", value);
        }
        File.WriteAllText(Path.Combine(home, "settings.json"), damaged);
        using (var again = TestHost.Create(home))
        {
            Assert.Equal((1, false), (again.Run.Settings.GetInt("a"), again.Run.Settings.WereLost));
            Assert.Contains(again.Lines, line => line.Kind == LogKind.Warning);
            again.Run.Settings.SetInt("a", 3);
        }
        Assert.Equal(damaged, File.ReadAllText(Path.Combine(home, "settings.json.unreadable")));
        Assert.Contains("\"a\":1", File.ReadAllText(Path.Combine(home, "settings.json.old")));
    }

    [Fact]
    public void A_number_that_is_too_large_does_not_prevent_saving()
    {
        File.WriteAllText(Path.Combine(home, "settings.json"), """{"a":1e999,"b":1}""");
        using (var host = TestHost.Create(home))
            host.Run.Settings.SetInt("b", 2);
        using var again = TestHost.Create(home);
        Assert.Equal((3, 2), (again.Run.Settings.GetFloat("a", 3), again.Run.Settings.GetInt("b")));
    }

    [Fact]
    public void A_new_file_that_was_not_renamed_yet_is_loaded_unless_it_is_older()
    {
        using (var host = TestHost.Create(home))
            host.Run.Settings.SetInt("a", 1);
        File.WriteAllText(Path.Combine(home, "settings.json.new"), """{"a":2}""");
        using (var again = TestHost.Create(home))
            Assert.Equal(2, again.Run.Settings.GetInt("a"));
        File.SetLastWriteTimeUtc(Path.Combine(home, "settings.json.new"), DateTime.UnixEpoch);
        using var copied = TestHost.Create(home);
        Assert.Equal(1, copied.Run.Settings.GetInt("a"));
    }

    [Fact]
    public void An_interrupted_first_save_is_not_reported_as_a_loss_and_leaves_no_file()
    {
        File.WriteAllText(Path.Combine(home, "settings.json.new"), "{\"a\":");
        using (var host = TestHost.Create(home))
        {
            Assert.False(host.Run.Settings.WereLost);
            host.Run.Settings.SetInt("a", 1);
        }
        Assert.Equal(["settings.json"], Directory.GetFiles(home).Select(Path.GetFileName));
    }

    [Theory]
    [InlineData("settings.json")]
    [InlineData("settings.json.old")]
    public void A_folder_with_the_name_of_a_settings_file_is_renamed(string name)
    {
        Directory.CreateDirectory(Path.Combine(home, name, "inside"));
        foreach (var value in (int[])[1, 2])
        {
            using var host = TestHost.Create(home);
            host.Run.Settings.SetInt("a", value);
        }
        Assert.Equal(["settings.json", "settings.json.old"], Directory.GetFiles(home).Select(Path.GetFileName).Order());
        Assert.Equal([name + ".unreadable"], Directory.GetDirectories(home).Select(Path.GetFileName));
    }

    [Fact]
    public void A_failed_save_is_logged_once_and_retried()
    {
        using var host = TestHost.Create(Path.Combine(home, "folder"));
        File.WriteAllText(Path.Combine(home, "folder"), "in the way");
        host.Run.Settings.SetInt("a", 1);
        host.Run.Settings.Save();
        host.Advance(20);
        Assert.Single(host.Lines, line => line.Kind == LogKind.Exception);
        File.Delete(Path.Combine(home, "folder"));
        host.Advance(6);
        host.Run.Settings.Save();
        Assert.True(File.Exists(Path.Combine(home, "folder", "settings.json")));
    }
}
