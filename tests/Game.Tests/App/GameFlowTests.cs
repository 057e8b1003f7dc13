using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class GameFlowTests : IDisposable
{
    private readonly HeadlessHost host = TestGame.CreateRun(isDev: true);
    private readonly List<string> seen = [];

    public GameFlowTests() => Game.Start(host.Run);

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_end_of_a_pause_restores_the_time_scale()
    {
        AppDispatcher.Instance.AddListener(AppMsg.GamePause, () => seen.Add("pause"));
        AppDispatcher.Instance.AddListener(AppMsg.TimeScaleChanged, scale => seen.Add($"{scale}"));
        TimeScaleUtil.SetTimeScale(2);
        GameMgr.Instance.Pause();
        GameMgr.Instance.Pause();
        GameMgr.Instance.Resume();
        GameMgr.Instance.Resume();
        Assert.Equal(["2", "pause", "0", "2"], seen);
    }

    [Fact]
    public void Focus_and_pause_of_the_window_reach_the_game()
    {
        AppDispatcher.Instance.AddListener(AppMsg.ApplicationFocusOut, () => seen.Add("focus out"));
        AppDispatcher.Instance.AddListener(AppMsg.ApplicationPause, () => seen.Add("pause"));
        MainThreadDispatcher.Instance.AddListener(MainThreadMsg.ApplicationFocusIn, () => seen.Add("focus in"));
        MainThreadDispatcher.Instance.AddListener(MainThreadMsg.ApplicationResumeFromPause, () => seen.Add("resume"));
        host.Run.Scene.SendFocus(false);
        host.Run.Scene.SendPause(true);
        host.Run.Scene.SendPause(false);
        host.Run.Scene.SendFocus(true);
        Assert.Equal(["focus out", "pause"], seen);
        host.Advance(0.1);
        Assert.Equal(["focus out", "pause", "resume", "focus in"], seen);
        Assert.True(AppFacade.App!.IsAppFocus);
    }

    [Fact]
    public void A_debug_build_writes_its_log_and_reports_each_error_once_with_its_stack()
    {
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.ReportError, text =>
        {
            seen.Add($"{text}");
            throw new IOException("no report today");
        });
        LogUtil.Log("a line");
        LogUtil.LogObject("what no JSON holds", new Unreadable());
        LogUtil.LogError("a fault of me@play.example");
        host.Advance(0.1);
        var here = $"   at {typeof(GameFlowTests).FullName}.{nameof(A_debug_build_writes_its_log_and_reports_each_error_once_with_its_stack)}()";
        Assert.StartsWith($"ERROR: a fault of ***\n{here}", Assert.Single(seen));
        Assert.EndsWith("|->EndReportError", seen[0]);
        host.Run.Guard(static () => throw new IOException("The board cannot be read", new FormatException("a letter of me@play.example")), "Board");
        var text = ReadLog();
        Assert.Contains("[INFO] (Log): a line\n", text);
        Assert.Contains($"[ERROR] (Error): a fault of ***\n{here}", text);
        Assert.Contains("[INFO] (Log): what no JSON holds\n", text);
        Assert.Contains("no report today", text);
        Assert.Contains("[Board]IOException: The board cannot be read\n", text);
        Assert.Contains("Caused by FormatException: a letter of ***", text);

        GameMgr.Restart();
        host.Advance(0.1);
        Assert.StartsWith(text, ReadLog());

        static string ReadLog()
        {
            var file = Directory.GetFiles(LocalPaths.LogFolder, "Received_*.log").Order().First();
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            return reader.ReadToEnd();
        }
    }

    [Fact]
    public void Foreign_threads_can_log_and_send_messages_to_the_game()
    {
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.SdkChannel, name => seen.Add($"{name}"));
        GameRun.OfForeignThreads = host.Run;
        using (ExecutionContext.SuppressFlow())
        {
            var thread = new Thread(() =>
            {
                LogUtil.LogError("from outside");
                ChannelDispatcher.Instance.Dispatch(ChannelRawMsg.SdkChannel, "shop");
            });
            thread.Start();
            thread.Join();
        }
        host.Advance(0.1);
        Assert.Equal(["shop"], seen);
        Assert.Contains("from outside", host.Errors());
    }

    private sealed record Unreadable
    {
        public int Score => throw new IOException("on purpose");
    }
}
