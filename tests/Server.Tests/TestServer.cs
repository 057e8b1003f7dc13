using System.Text.Json.Nodes;
using Quillmoor.LocalServer;

namespace Quillmoor.Tests;

/// <summary>A server in the process with a clock that the test moves, and a game that talks to it in plain JSON.</summary>
internal sealed class TestServer : IDisposable
{
    /// <summary>Tests count with these prizes, whatever the game ships.</summary>
    public TestServer(string? home = null, ServerSettings? settings = null, Owner? owner = null)
    {
        Rules = new GameServer(() => Now, home, settings, Logged.Add, seed: 7, waitsForDisk: false) { Owner = owner };
        (Rules.Settings.StartCredit, Rules.Settings.WakeupCredit) = (1000, 50);
    }

    public DateTimeOffset Now { get; set; } = new(2026, 3, 1, 12, 0, 0, TimeSpan.FromHours(2));
    public List<string> Logged { get; } = [];
    public GameServer Rules { get; }

    public TestGame Login(string uid = "ann")
    {
        var game = new TestGame(this);
        game.Ask("C2S_reg_login", $$"""{"crypt_info":{"uid":"{{uid}}"},"extra_fields":["invite"]}""");
        return game;
    }

    public void Pass(TimeSpan time)
    {
        Now += time;
        Rules.Tick();
    }

    public void Dispose() => Rules.Dispose();
}

internal sealed class TestGame
{
    private long id;

    public TestGame(TestServer server) => Session = server.Rules.Connect(text => Heard.Add(JsonNode.Parse(text)!), () => IsClosed = true);

    public ClientSession Session { get; }
    public List<JsonNode> Heard { get; } = [];
    public bool IsClosed { get; private set; }

    /// <summary>Sends a request and gives the answer with its id; what else came with it stays in <see cref="Heard"/>.</summary>
    public JsonNode Ask(string type, string data = "{}")
    {
        Heard.Clear();
        Session.Receive($$"""{"id":{{++id}},"type":"{{type}}","data":{{data}}}""");
        return Heard.Single(message => (long)message["id"]! == id);
    }

    /// <summary>A member of the basic block, as the server has it.</summary>
    public JsonNode Basic(string member) => Ask("C2S_info", """{"fields":["basic"]}""")["data"]!["basic"]![member]!;

    /// <summary>The names of what came with the last answer, in order.</summary>
    public string Order => string.Join(' ', Heard.Select(message => (string)message["type"]!));
}
