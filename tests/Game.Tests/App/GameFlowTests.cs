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
    public void A_pause_keeps_the_speed_that_the_game_had()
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
    }

    [Fact]
    public void A_debug_build_writes_its_log_and_reports_errors()
    {
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.ReportError, text => seen.Add($"{text}"));
        LogUtil.Log("a line");
        LogUtil.LogError("a fault");
        host.Advance(0.1);
        Assert.Equal(["ERROR: a fault\n|->EndReportError"], seen);
        var log = Assert.Single(Directory.GetFiles(LocalPaths.LogFolder, "Received_*.log"));
        using var reader = new StreamReader(new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        var text = reader.ReadToEnd();
        Assert.Contains("[INFO] (Log): a line\n", text);
        Assert.Contains("[ERROR] (Error): a fault\n|->EndReportError\n", text);
    }
}
