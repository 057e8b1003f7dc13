using System.Diagnostics;
using Quillmoor.Engine;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Real sockets need real time, so no other tests run in parallel.</summary>
[CollectionDefinition(nameof(RealSocketTests), DisableParallelization = true)]
public sealed class RealTime;

/// <summary>Tests a game and a server that communicate over a real port.</summary>
[Collection(nameof(RealSocketTests))]
public sealed class RealSocketTests : IDisposable
{
    private readonly string home = TemporaryFolder.Create();
    private LocalServerHost server;
    private readonly HeadlessHost host;

    public RealSocketTests()
    {
        server = LocalServerHost.Start(home, port: 28066);
        host = new HeadlessHost(new RunOptions { HomeFolder = home, Mute = true, Values = new Dictionary<string, string> { ["server"] = server.Address } });
    }

    public void Dispose()
    {
        host.Dispose();
        server.Dispose();
    }

    [Fact]
    public void The_game_reconnects_to_a_restarted_server_and_sends_its_last_changes_when_it_quits()
    {
        Game.Start(host.Run);
        WaitFor(static () => NetState.Instance.IsMainSceneShown);
        var port = new Uri(server.Address).Port;
        server.Dispose();
        WaitFor(static () => !WSNetMgr.Instance.IsConnected);
        PlayerDataMgr.Instance.diamond = 3;
        server = LocalServerHost.Start(home, port);
        WaitFor(static () => WSNetMgr.Instance.IsOnline);
        PlayerDataMgr.Instance.maxScore = 700;
        var uid = AppFacade.UserInfo!.Uid;
        host.Dispose();
        server.Dispose();

        using var store = new GameServer(() => host.UtcNow, home);
        var record = Headless.HeadlessGame.ReadRecord(store, uid);
        Assert.Equal((3, 700), (record.diamond, record.maxScore));
    }

    [Fact]
    public void A_web_request_returns_a_page_or_an_error()
    {
        Game.Start(host.Run);
        WaitFor(static () => WSNetMgr.Instance.IsConnected);
        var answers = new Dictionary<string, string>();
        foreach (var page in new[] { "terms.html", "nothing" })
            HttpMgr.Instance.Send($"http://{new Uri(server.Address).Authority}/{page}",
                (hasFailed, result) => answers[page] = $"{hasFailed} {result.Status} {result.Bytes.Length > 100}", timeout: 30);
        HttpMgr.Instance.Send("http://127.0.0.1:9/", (hasFailed, result) => answers["nobody"] = $"{hasFailed} {result.Error.Length > 0}", timeout: 30);
        WaitFor(() => answers.Count == 3);
        Assert.Equal("False 200 True, True 403 False, True True", string.Join(", ", answers.OrderBy(static answer => answer.Value).Select(static answer => answer.Value)));
    }

    /// <summary>Advances the game until the condition is true. The limit is in real time, because sockets need real time.</summary>
    private void WaitFor(Func<bool> test)
    {
        for (var watch = Stopwatch.StartNew(); !test(); host.Advance(1 / 60.0))
            Assert.True(watch.Elapsed < TimeSpan.FromMinutes(1), string.Join('\n', host.Texts().TakeLast(20)));
    }
}
