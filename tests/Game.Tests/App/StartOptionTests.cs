using Quillmoor.Desktop;
using Quillmoor.Engine;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class StartOptionTests
{
    [Fact]
    public void Options_do_what_the_readme_says()
    {
        var options = StartOptions.Parse(["--home", "/a", "--size", "720x1280", "--server", "ws://127.0.0.1/,wss://play.example/", "--mute", "--dev", "--set", "isOpenCheckIn=true"]);
        Assert.Equal(("", Path.GetFullPath("/a"), new SKSizeI(720, 1280), true), (options.Fault, options.Home, options.Size, options.Mute));
        Assert.Equal(("ws://127.0.0.1/,wss://play.example/", "true", "true"), (options.Values["server"], options.Values["isOpenCheckIn"], options.Values["dev"]));
    }

    [Fact]
    public void The_errors_of_the_last_session_are_kept()
    {
        var home = TemporaryFolder.Create();
        using (var log = new FaultLog(home, TextWriter.Null))
            log.Write("on purpose");
        new FaultLog(home, TextWriter.Null).Dispose();
        Assert.Contains("on purpose", File.ReadAllText(Path.Combine(home, "faults.last.log")));
    }

    [Theory]
    [InlineData("--server", "ws://127.0.0.1/,play.example")]
    [InlineData("--size", "720")]
    [InlineData("--set", "isOpenChekIn=true")]
    [InlineData("--hoem", "/a")]
    public void A_wrong_option_is_reported_by_name(string name, string value) => Assert.Contains(value is "/a" ? name : value.Split('=')[0], StartOptions.Parse([name, value]).Fault);
}
