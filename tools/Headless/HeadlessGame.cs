using System.Text.Json.Nodes;
using Quillmoor.Engine;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;

namespace Quillmoor.Headless;

/// <summary>Runs the complete game with its own server, without a window and many times faster than real time.</summary>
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

    /// <summary>Returns the response to a web request by its address, or null if it fails.</summary>
    public Func<string, byte[]?>? Web { set => network.Web = value; }

    public IEnumerable<string> Errors => Host.Lines.Where(static line => line.Kind is LogKind.Error or LogKind.Exception).Select(static line => line.Message);

    public HeadlessGame Start()
    {
        Server.Owner = Owner.Of(Game.FindPlayer(Host.Run));
        Game.Start(Host.Run);
        return this;
    }

    /// <summary>Starts the game and waits for the main screen.</summary>
    public HeadlessGame StartToLobby()
    {
        Start();
        if (!Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown, 60))
            throw Stuck("The main screen was not reached");
        return this;
    }

    /// <summary>Starts the game and closes all popups until the board can be clicked.</summary>
    public HeadlessGame StartToBoard()
    {
        StartToLobby();
        return new BotPlayer(this) { TakesOffers = false }.PlayUntil(static () => BotPlayer.CanTap) ? this : throw Stuck("The board does not take a tap");
    }

    public void Advance(double seconds) => Host.Advance(seconds);

    /// <summary>Returns the open screen of a class, or null.</summary>
    public T? Screen<T>() where T : BaseUI => UIMgr.Instance.GetDynamicUI(typeof(T).Name) as T;

    /// <summary>Clicks the centre of an object.</summary>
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

    /// <summary>Disconnects the server or makes it available again.</summary>
    public void SetServerReachable(bool isReachable)
    {
        network.Server = isReachable ? Server : null;
        if (!isReachable)
            network.Cut();
    }

    /// <summary>Disconnects the server for some seconds and waits until the player is logged in again.</summary>
    public void LoseServer(double seconds = 4)
    {
        SetServerReachable(false);
        Advance(seconds);
        SetServerReachable(true);
        if (!Host.AdvanceUntil(static () => NetState.IsOnline, 30))
            throw new InvalidOperationException("The game does not log in again");
    }

    /// <summary>Returns the player's record as it is stored on the server.</summary>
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
