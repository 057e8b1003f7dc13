using Quillmoor.Engine;
using Quillmoor.Protocol;
using Xunit;
using Task = System.Threading.Tasks.Task;

namespace Quillmoor.Tests;

/// <summary>Tests the client side of the connection with scripted sockets.</summary>
public sealed class ConnectionTests : IDisposable
{
    private const string WeightKey = "WSNetProxyMgr_UrlsWeight";

    private readonly ScriptedNetwork network = new();
    private readonly HeadlessHost host;
    private readonly List<string> heard = [];

    public ConnectionTests()
    {
        host = TestGame.CreateRun(network: network);
        AppConst.Instance.IsDebug = true;
        AppIdentity.Instance.ServerAddresses = ["ws://a", "ws://b", "ws://c"];
        Channel.Init(new BaseChannel());
        LogUtil.EnableLog(true, JsonUtil.ToRawJson);
        foreach (var (name, type) in ProtoRegistry.Requests)
            Net.RegisterRequestType(name, type);
        foreach (var (name, type) in ProtoRegistry.Answers)
            Net.RegisterResponseType(name, type);
        Net.Init();
        (Msg Msg, string Name)[] messages =
            [(AppMsg.NetConnecting, "connecting"), (AppMsg.NetConnected, "connected"), (AppMsg.NetUnreachable, "unreachable"),
                (AppMsg.NetClosed, "closed"), (AppMsg.NetError, "error"), (AppMsg.PreferencesParseError, "unreadable")];
        foreach (var (msg, name) in messages)
            AppDispatcher.Instance.AddListener(msg, () => heard.Add(name));
    }

    private static WSNetMgr Net => WSNetMgr.Instance;

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_first_attempt_tries_all_addresses_at_once_and_later_ones_begin_with_the_best()
    {
        Assert.True(Net.Connect(null));
        Assert.False(Net.Connect(null));
        Assert.Equal("abc", network.Tried);
        network['b'].Accept();
        network['c'].Accept();
        Assert.Equal((SocketState.Closed, SocketState.Open, SocketState.Closed), (network['a'].State, network['b'].State, network['c'].State));
        Assert.Equal("0 2 1", Weights());

        network['b'].End(1006);
        Assert.Equal("0 -1 1", Weights());
        Connect();
        host.Advance(3);
        Assert.Equal("abc" + "ca", network.Tried);
        network['a'].Accept();
        Assert.Equal("2 -1 1", Weights());
        Assert.Equal(["connecting", "connected", "closed", "connecting", "connected"], heard);

        host.Advance(300);
        network['a'].End(1006);
        Connect();
        Assert.Equal("abcca" + "cab", network.Tried);
    }

    [Fact]
    public void An_attempt_fails_when_no_address_answers()
    {
        PrefsUtil.WriteString(WeightKey, "no table");
        Connect();
        foreach (var socket in network.Sockets)
            socket.Fail();
        Assert.Equal(NetStatus.Exception, Net.NetStatus);

        Connect();
        for (var i = 0; i < 3; i++)
        {
            network.Sockets[^1].Fail();
            host.Advance(2.1);
        }
        Assert.Equal("abcabc", network.Tried);
        Assert.Equal(["connecting", "unreachable", "connecting", "unreachable"], heard);
    }

    [Fact]
    public void Events_of_replaced_sockets_are_ignored()
    {
        Connect();
        network['a'].Accept();
        var old = network['a'];
        Login();
        Connect();
        old.End(1006);
        old.Fail();
        Assert.Equal((NetStatus.Connecting, false), (Net.NetStatus, NetState.Instance.IsLoggedIn));
        Net.Close();
        network['a'].Accept();
        Assert.Equal((NetStatus.Closed, SocketState.Closed), (Net.NetStatus, network['a'].State));

        Connect();
        network['a'].Accept();
        network['a'].Fail("cable");
        Assert.Equal(["connecting", "connected", "closed", "connecting", "connecting", "connected", "closed", "error"], heard);
        Assert.Equal(NetStatus.Exception, Net.NetStatus);
    }

    [Theory]
    [InlineData("ws://b", false)]
    [InlineData("wss://b", true)]
    public void Requests_need_a_login_and_are_encrypted_unless_every_address_is_secure(string second, bool isPlain)
    {
        AppIdentity.Instance.ServerAddresses = ["wss://a", second];
        Assert.False(Net.ImmediateSend(new C2S_heartbeat()));
        Connect();
        network['a'].Accept();
        Assert.False(Net.Send(new C2S_info()));
        Assert.True(Net.ImmediateSend(new C2S_heartbeat()));
        Login();
        Assert.True(Net.Send(new C2S_info()));
        Assert.False(Net.Send(new BaseC2SJsonProto { type = "C2S_nobody" }));
        Assert.Equal(["""{"id":0,"type":"C2S_heartbeat"}""", """{"id":0,"type":"C2S_info"}"""], network['a'].SentMessages());
        Assert.Equal(isPlain ? (2, 0) : (0, 2), (network['a'].Texts.Count, network['a'].Frames.Count));
        Assert.Contains("[WSNetMgr]Can't Send: C2S_info \n{\"id\":0,\"type\":\"C2S_info\"}", host.Texts());
        Assert.Contains("[WSNetMgr]Send: C2S_nobody No Registered Message", host.Errors());
    }

    [Fact]
    public void An_answer_completes_its_request_and_cancels_all_older_ones()
    {
        Connect();
        network['a'].Accept();
        Login();
        var first = Net.PeekNextRequestId;
        var waits = Enumerable.Range(0, 4).Select(_ => Net.SendRpcTask(new C2S_redeem_invite())).ToArray();
        network['a'].Say("""{"id":0,"type":"S2C_redeem_invite"}""");
        Assert.DoesNotContain(waits, static wait => wait.IsCompleted);
        network['a'].Say($$"""{"id":{{first + 2}},"type":"S2C_redeem_invite","err":"no"}""");
        Assert.Equal("Canceled Canceled RanToCompletion WaitingForActivation", States(waits));
        Assert.Equal("no", Assert.Single(Net.GetRpcResponses(first + 2)!).err);
        network['a'].Say($$"""{"id":{{first + 3}},"type":"S2C_redeem_invite","data":5}""");
        Assert.True(waits[3].IsCanceled);
        var last = Net.SendRpcTask(new C2S_redeem_invite());
        network['a'].End(1000);
        Assert.True(last.IsCanceled);
        Assert.True(Net.SendRpcTask(new C2S_redeem_invite()).IsCanceled);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Invalid_messages_do_not_close_the_connection(bool isPlaying)
    {
        NetState.Instance.IsMainSceneShown = isPlaying;
        var beats = 0;
        WSNetDispatcher.Instance.AddListener<S2C_heartbeat>(_ => beats++);
        Connect();
        network['a'].Accept();
        string[] texts =
            ["", " ", "null", "5", "[]", "{}", "{", """{"type":5}""", """{"type":"S2C_nobody"}""", """{"type":"S2C_heartbeat","data":[]}""",
                """{"type":"S2C_heartbeat","id":"x"}""", new string('[', 100_000), """{"type":"S2C_heartbeat","data":{"time":1e99}}"""];
        foreach (var text in texts)
            network['a'].Say(text);
        var random = new Random(1);
        for (var size = 0; size < 200; size++)
        {
            var noise = new byte[size];
            random.NextBytes(noise);
            network['a'].Say(noise);
        }
        Assert.Equal((NetStatus.Connected, true), (Net.NetStatus, Net.IsConnected));

        network['a'].Say([0, .. """{"type":"S2C_heartbeat"}"""u8]);
        host.Advance(0.1);
        Assert.Equal(1, beats);
    }

    [Fact]
    public void An_unreadable_login_answer_stops_the_start_but_not_a_running_game()
    {
        const string Answer = """{"type":"S2C_reg_login","data":{"basic":5}}""";
        Connect();
        network['a'].Accept();
        network['a'].Say(Answer);
        Assert.Equal(NetStatus.PreferencesParseError, Net.NetStatus);
        NetState.Instance.IsMainSceneShown = true;
        network['a'].Say(Answer);
        Assert.Equal(["connecting", "connected", "unreadable"], heard);
    }

    [Fact]
    public void Answers_are_dispatched_in_order_and_ten_per_frame()
    {
        var answers = new List<long>();
        Connect();
        network['a'].Accept();
        WSNetDispatcher.Instance.AddListener<S2C_heartbeat>(answer => answers.Add(answer.id));
        for (var id = 1; id <= 25; id++)
            network['a'].Say($$"""{"id":{{id}},"type":"S2C_heartbeat"}""");
        var counts = new List<int>();
        for (var frame = 0; frame < 3; frame++)
        {
            host.Advance(1 / 60.0);
            counts.Add(answers.Count);
        }
        Assert.Equal([10, 20, 25], counts);
        Assert.Equal(Enumerable.Range(1, 25).Select(static id => (long)id), answers);
    }

    [Fact]
    public void Answers_from_several_threads_all_arrive()
    {
        const int Answers = 100_000;
        var count = 0;
        var server = WSNetDispatcher.Instance;
        server.Init(Answers, []);
        server.AddListener<S2C_heartbeat>(_ => count++);
        Parallel.For(0, Answers, _ => server.Dispatch(new S2C_heartbeat()));
        host.Advance(1 / 60.0);
        Assert.Equal((Answers, false), (count, server.IsFull));
    }

    [Fact]
    public void Listeners_for_answers_can_be_removed_or_run_only_once()
    {
        var heard = new List<string>();
        void First(S2C_heartbeat answer) => heard.Add("first " + answer.id);
        void Then(S2C_heartbeat answer) => heard.Add("then " + answer.id);
        void Once(S2C_heartbeat answer) => heard.Add("once " + answer.id);
        var server = WSNetDispatcher.Instance;
        server.AddPriorityListener<S2C_heartbeat>(First);
        server.AddListener<S2C_heartbeat>(Then);
        server.AddOnceListener<S2C_heartbeat>(Once);
        for (var id = 1; id <= 3; id++)
        {
            server.Dispatch(new S2C_heartbeat { id = id });
            host.Advance(0.1);
            server.RemovePriorityListener<S2C_heartbeat>(First);
            if (id == 2)
                server.RemoveListener<S2C_heartbeat>(Then);
        }
        Assert.Equal(["first 1", "then 1", "once 1", "then 2"], heard);
    }

    [Fact]
    public void The_game_stops_reading_while_too_many_answers_are_queued()
    {
        Connect();
        network['a'].Accept();
        var count = 0;
        for (; network['a'].IsReceiving; count++)
            network['a'].Say($$"""{"type":"S2C_heartbeat","more":"{{new string('x', 10_000)}}"}""");
        Assert.InRange(count, 100, 1000);
        host.Advance(0.1);
        Assert.True(network['a'].IsReceiving);
    }

    private static void Connect() => Assert.True(Net.Connect(null));

    private static void Login() => NetState.Instance.IsLoggedIn = true;

    private static string States(IEnumerable<Task> waits) => string.Join(' ', waits.Select(static wait => wait.Status));

    /// <summary>Returns the stored weights of the three addresses.</summary>
    private static string Weights()
    {
        var stored = PrefsUtil.ReadObject<Dictionary<string, ConnectionData>>(WeightKey)!;
        return string.Join(' ', stored.OrderBy(static entry => entry.Key, StringComparer.Ordinal).Select(static entry => entry.Value.GetWeight()));
    }
}
