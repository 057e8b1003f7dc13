namespace Quillmoor.Tests;

public sealed class ConsoleTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Pages_are_found_selected_and_removed_by_path()
    {
        var windows = new DebuggerWindowManager();
        var (first, second) = (new TestPage(), new TestPage());
        windows.RegisterDebuggerWindow("Log", first);
        windows.RegisterDebuggerWindow("A/B/One", first);
        windows.RegisterDebuggerWindow("A/B/Two", second, 7);
        Assert.Equal([7], second.Args);
        Assert.Equal(["Log", "A"], windows.Root.GetDebuggerWindowNames());
        Assert.Same(second, windows.Root.GetDebuggerWindow("A/B/Two"));
        Assert.True(windows.Root.SelectDebuggerWindow("A/B/Two"));
        Assert.Equal(1, windows.Root.SelectedIndex);
        Assert.Equal(1, ((DebuggerWindowGroup)windows.Root.GetDebuggerWindow("A/B")!).SelectedIndex);
        Assert.False(windows.Root.SelectDebuggerWindow("Log/Two"));
        foreach (var path in new[] { "", "Log", "Log/More", "A/B/One" })
            Assert.ThrowsAny<Exception>(() => windows.RegisterDebuggerWindow(path, first));
        Assert.True(windows.Root.UnregisterDebuggerWindow("A/B/Two"));
        Assert.False(windows.Root.UnregisterDebuggerWindow("A/B/Two"));
        Assert.True(second.IsShut);
    }

    [Fact]
    public void Only_the_last_log_lines_are_kept_and_counted()
    {
        var log = host.Run.Single<ConsoleLog>();
        log.Listen();
        host.Run.Log.Write(LogKind.Assert, "first");
        for (var i = 0; i < 99; i++)
            host.Run.Log.Info($"{i}");
        Assert.Equal((100, 1, 99), (log.Count, log.CountOf(LogKind.Error), log.CountOf(LogKind.Log)));
        host.Run.Log.Warning("last");
        Assert.Equal((100, 0, 1), (log.Count, log.CountOf(LogKind.Error), log.CountOf(LogKind.Warning)));
        var lines = new List<LogNode>();
        log.GetRecentLogs(lines, 2);
        Assert.Equal(["98", "last"], lines.Select(static line => line.LogMessage));
        Assert.Contains(nameof(Only_the_last_log_lines_are_kept_and_counted), lines[1].StackTrace);
        log.MaxLine = 0;
        Assert.Equal(100, log.Count);
        host.Run.Log.Info("gone at once");
        Assert.Equal(0, log.Count);
    }

    [Theory]
    [InlineData(1023, "1023 Bytes")]
    [InlineData(1024, "1.00 KB")]
    [InlineData(1572864, "1.50 MB")]
    [InlineData(long.MaxValue, "8.00 EB")]
    public void Byte_counts_are_formatted_with_a_unit(long size, string expected) => Assert.Equal(expected, ScrollableDebuggerWindow.GetByteLengthString(size));

    [Fact]
    public void Collections_are_formatted_in_one_line()
    {
        Assert.Equal("{1, 2, 3}", DebugUtil.ToText([1, 2, 3]));
        IDictionary<string, int> entries = new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 };
        Assert.Equal(("{a:1, b:2}", "{a:1, b:2}"), (DebugUtil.ToText(entries), DebugUtil.ToText((Dictionary<string, int>)entries)));
        Assert.Equal("null", DebugUtil.ToText((int[]?)null));
    }

    [Theory]
    [InlineData(PlatformName.Android, "0123456789", "en 1.0 me 0123456789 3450")]
    [InlineData(PlatformName.Android, "None", "")]
    [InlineData(PlatformName.iOS, "0123456789", "")]
    [InlineData(PlatformName.Linux, "0123456789", "")]
    public void Crash_reporting_starts_only_with_an_id_for_the_platform(string platform, string androidId, string expected)
    {
        var reporter = new TestReporter();
        host.Run.SetSingle<ICrashReporter>(reporter);
        CrashReportInit.Instance.Configure("en", "1.0", "me");
        CrashReportInit.Instance.Init(androidId, null, platform);
        Assert.Equal(expected, reporter.Seen);
    }

    private sealed class TestReporter : ICrashReporter
    {
        public string Tag => "Test";

        public string Seen { get; private set; } = "";

        public void Configure(string channel, string version, string userId) => Seen = $"{channel} {version} {userId}";

        public void Start(string appId, int scene) => Seen += $" {appId} {scene}";
    }

    private sealed class TestPage : DebuggerWindow
    {
        public object[] Args { get; private set; } = [];

        public bool IsShut { get; private set; }

        public override void Initialize(params object[] args) => Args = args;

        public override void Shutdown() => IsShut = true;
    }
}
