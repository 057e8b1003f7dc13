using System.Text.Json.Nodes;
using Quillmoor.LocalServer;

namespace Quillmoor.Tests;

/// <summary>A server in the test's process. The test moves its clock.</summary>
internal sealed class TestServer : IDisposable
{
    /// <summary>Sets the amounts that the tests expect, because the shipped settings may change.</summary>
    public TestServer(string? home = null, ServerSettings? settings = null, Owner? owner = null)
    {
        GameServer = new GameServer(() => Now, home, settings, Logged.Add, seed: 7, waitsForDisk: false) { Owner = owner };
        (GameServer.Settings.StartCredit, GameServer.Settings.WakeupCredit) = (1000, 50);
    }

    public DateTimeOffset Now { get; set; } = new(2026, 3, 1, 12, 0, 0, TimeSpan.FromHours(2));
    public List<string> Logged { get; } = [];
    public GameServer GameServer { get; }

    public TestGame Login(string uid = "ann")
    {
        var game = new TestGame(this);
        game.Ask("C2S_reg_login", $$"""{"crypt_info":{"uid":"{{uid}}"},"extra_fields":["invite"]}""");
        return game;
    }

    public void Pass(TimeSpan time)
    {
        Now += time;
        GameServer.Tick();
    }

    public void Dispose() => GameServer.Dispose();
}

/// <summary>A game that exchanges plain JSON with the server.</summary>
internal sealed class TestGame
{
    private long id;

    public TestGame(TestServer server) => Session = server.GameServer.Connect(text => Received.Add(JsonNode.Parse(text)!), () => IsClosed = true);

    public ClientSession Session { get; }
    public List<JsonNode> Received { get; } = [];
    public bool IsClosed { get; private set; }

    /// <summary>Sends a request and returns its answer. All messages that have arrived with it are in <see cref="Received"/>.</summary>
    public JsonNode Ask(string type, string data = "{}")
    {
        Received.Clear();
        Session.Receive($$"""{"id":{{++id}},"type":"{{type}}","data":{{data}}}""");
        return Received.Single(message => (long)message["id"]! == id);
    }

    /// <summary>Requests a member of the basic block, such as a balance.</summary>
    public JsonNode Basic(string member) => Ask("C2S_info", """{"fields":["basic"]}""")["data"]!["basic"]![member]!;

    /// <summary>The names of the messages in <see cref="Received"/>, in the order of their arrival.</summary>
    public string Order => string.Join(' ', Received.Select(message => (string)message["type"]!));
}
