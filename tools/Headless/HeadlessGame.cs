using System.Text.Json.Nodes;
using Quillmoor.Engine;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;

namespace Quillmoor.Headless;

/// <summary>The whole game without a window: it starts, logs in at a server of its own and is played many times faster than real time.</summary>
public sealed class HeadlessGame : IDisposable
{
    private readonly ServerNetwork network = new();
    private readonly string home;

    public HeadlessGame(string? home = null, int width = 720, int height = 1280, string language = "en", bool isDev = false,
        IReadOnlyDictionary<string, string>? values = null, int seed = 1, DateTimeOffset? start = null, ServerSettings? settings = null)
    {
        this.home = home ?? TemporaryFolder.Create();
        var named = new Dictionary<string, string>(values ?? new Dictionary<string, string>());
        named.TryAdd("server", "ws://127.0.0.1/Quillmoor/");
        if (isDev)
            named["dev"] = "true";
        var options = new RunOptions { HomeFolder = this.home, Mute = true, Seed = seed, Network = network, Values = named };
        Host = new HeadlessHost(options, width, height, start) { Language = language };
        Server = network.Server = new GameServer(
            () => TimeZoneInfo.ConvertTime(Host.UtcNow, Host.Zone), Path.Combine(this.home, "server"), settings, seed: seed, waitsForDisk: false,
            log: line => Host.Run.Log.Error($"[LocalServer]{line}"));
        Host.BeforeFrame = () => network.Server?.Tick();
    }

    public HeadlessHost Host { get; }

    public GameServer Server { get; private set; }

    public string Home => home;

    /// <summary>Answers the game's web requests by address.</summary>
    public Func<string, byte[]?>? Web { set => network.Web = value; }

    public IEnumerable<string> Errors => Host.Lines.Where(static line => line.Kind is LogKind.Error or LogKind.Exception).Select(static line => line.Message);

    public HeadlessGame Start()
    {
        Server.Owner = Owner.Of(Game.FindPlayer(Host.Run));
        Game.Start(Host.Run);
        return this;
    }

    /// <summary>Starts and goes on until the main screen is shown.</summary>
    public HeadlessGame StartToLobby()
    {
        Start();
        if (!Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown, 60))
            throw Stuck("The main screen was not reached");
        return this;
    }

    /// <summary>Starts and answers what opens by itself, until the board can be played.</summary>
    public HeadlessGame StartToBoard()
    {
        StartToLobby();
        return new BotPlayer(this) { TakesOffers = false }.PlayUntil(static () => BotPlayer.CanTap) ? this : throw Stuck("The board does not take a tap");
    }

    public void Advance(double seconds) => Host.Advance(seconds);

    /// <summary>The open screen of a class, or null.</summary>
    public T? Screen<T>() where T : BaseUI => UIMgr.Instance.GetDynamicUI(typeof(T).Name) as T;

    /// <summary>Clicks the middle of an object of the UI, as a player would.</summary>
    public void Click(UIObject target)
    {
        var at = target.LocalToRoot(target.Size / 2);
        Host.Click(at.X, at.Y);
    }

    public void DoubleClick(UIObject target)
    {
        var at = target.LocalToRoot(target.Size / 2);
        Host.Click(at.X, at.Y);
        Advance(0.1);
        Host.Click(at.X, at.Y, clicks: 2);
    }

    /// <summary>Takes the server away, or brings it back.</summary>
    public void SetServerReachable(bool isReachable)
    {
        network.Server = isReachable ? Server : null;
        if (!isReachable)
            network.Cut();
    }

    /// <summary>Takes the server away for some seconds and goes on until the player is logged in again.</summary>
    public void LoseServer(double seconds = 4)
    {
        SetServerReachable(false);
        Advance(seconds);
        SetServerReachable(true);
        if (!Host.AdvanceUntil(static () => NetState.IsOnline, 30))
            throw new InvalidOperationException("The game does not come back");
    }

    /// <summary>The player's record as the server keeps it now.</summary>
    public Preferences StoredRecord() => ReadRecord(Server, AppFacade.UserInfo!.Uid);

    public static Preferences ReadRecord(GameServer server, string uid)
    {
        using var batch = server.BeginBatch();
        var members = server.Store.ReadPreferences(uid).Select(static member => KeyValuePair.Create(member.Name, JsonNode.Parse(member.Value)));
        return JsonUtil.FromJson<Preferences>(new JsonObject(members).ToJsonString())!;
    }

    public void Dispose()
    {
        Host.Dispose();
        Server.Dispose();
    }

    private InvalidOperationException Stuck(string reason) =>
        new($"{reason}:\n{string.Join('\n', Host.Lines.TakeLast(30).Select(static line => line.Message))}");
}
