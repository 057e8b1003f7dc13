using Microsoft.Data.Sqlite;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>
/// The game server without sockets and system clock. It runs on the caller's thread: that of <see cref="LocalServerHost"/>, or that of a
/// game in the same process. Call <see cref="Tick"/> about once a second.
/// </summary>
public sealed class GameServer : IDisposable
{
    private readonly ServerClock clock;
    private readonly Dictionary<string, OnlinePlayer> online = [];
    private readonly List<OutgoingMessage> unsaved = [];
    private readonly Queue<OutgoingMessage> saved = [];
    private int openBatches;
    private DateOnly today;

    /// <param name="clock">Returns the present time with the player's time zone, which decides when a day ends.</param>
    /// <param name="home">The folder for the players' data. If null, the data is lost when the server stops.</param>
    /// <param name="seed">The same seed gives the same random numbers.</param>
    /// <param name="waitsForDisk">False makes tests much faster. A power failure may then cost the last changes, but a crash does not.</param>
    public GameServer(
        Func<DateTimeOffset> clock, string? home = null, ServerSettings? settings = null, Action<string>? log = null, int? seed = null,
        bool waitsForDisk = true)
    {
        Log = log ?? (_ => { });
        Settings = settings ?? ServerSettings.Load(home, Log);
        Storage = new StoreFallback(home, waitsForDisk, Log);
        Random = new Random(seed ?? System.Security.Cryptography.RandomNumberGenerator.GetInt32(int.MaxValue));
        Conf = new OperationConf(Settings.Conf);
        using (BeginBatch())
            this.clock = new ServerClock(clock, DateTimeOffset.FromUnixTimeSeconds(JsonUtil.FromJson<long>(Store.ReadWorld("time") ?? "0")));
        today = DateOnly.FromDateTime(Now.DateTime);
    }

    public ServerSettings Settings { get; }

    /// <summary>The player whose program has started the server. Set it before the first connection.</summary>
    public Owner? Owner { get; set; }

    internal Action<string> Log { get; }

    internal RequestTable Requests { get; } = new();

    internal StoreFallback Storage { get; }
    internal PlayerStore Store => Storage.Store;
    internal Random Random { get; }
    internal OperationConf Conf { get; }

    internal DateTimeOffset Now => clock.Read();

    /// <summary>Starts a connection.</summary>
    /// <param name="send">Sends a JSON text to the game.</param>
    /// <param name="close">Closes the connection after a login that failed because of a server error, so that the game retries.</param>
    public ClientSession Connect(Action<string> send, Action? close = null) => new(this, send, close);

    /// <summary>
    /// Starts a batch, which ends when the result is disposed. All requests of a batch share one write to the disk. Their answers are sent
    /// after it.
    /// </summary>
    public Batch BeginBatch()
    {
        openBatches++;
        return new Batch(this);
    }

    /// <summary>Notifies the players of ended timers and of a new day. Retries to save data that is only in memory.</summary>
    public void Tick()
    {
        var now = Now;
        var mustWarn = Storage.Tick(now);
        var newDay = DateOnly.FromDateTime(now.DateTime) != today;
        today = DateOnly.FromDateTime(now.DateTime);
        using var batch = BeginBatch();
        foreach (var player in online.Values.ToArray())
        {
            if (newDay)
                Run(player, CheckInRequests.NotifyNewDay);
            if (mustWarn)
                Run(player, SessionRequests.WarnNotSaved);
            if (player.NextCode <= now.ToUnixTimeSeconds())
                Run(player, SessionRequests.RepeatCode);
            if (player.KnowsTimers && player.NextTimer <= now.ToUnixTimeSeconds())
                Run(player, TimerRequests.NotifyEnded);
        }
    }

    public void Dispose()
    {
        foreach (var session in online.Values.SelectMany(player => player.Sessions).ToArray())
            session.Closed();
        Storage.Dispose();
    }

    internal OnlinePlayer? FindOnline(string uid) => online.GetValueOrDefault(uid);

    internal OnlinePlayer GoOnline(string uid, ClientSession session)
    {
        if (!online.TryGetValue(uid, out var player))
            online[uid] = player = new OnlinePlayer(uid, Now.ToUnixTimeSeconds());
        player.Sessions.Add(session);
        return player;
    }

    internal void GoOffline(OnlinePlayer player, ClientSession session)
    {
        player.Sessions.Remove(session);
        if (player.Sessions.Count > 0)
            return;
        using var batch = BeginBatch();
        Run(player, SessionRequests.Leave);
        online.Remove(player.Uid);
    }

    internal void Post(OutgoingMessage message) => unsaved.Add(message);

    /// <summary>Changes a player's data outside a request and saves it.</summary>
    private void Run(OnlinePlayer player, Action<Call> work)
    {
        var call = new Call(this, null, player.Uid);
        try
        {
            work(call);
            call.Complete();
        }
        catch (Exception error)
        {
            Failed(work.Method.Name, error);
        }
    }

    /// <summary>Logs an error. After an error of the database, the whole batch is rolled back.</summary>
    internal void Failed(string what, Exception error, Action<string>? log = null)
    {
        // Does not log the messages of other errors, because they may contain a player's texts.
        var reason = error is NotSupportedException ? error.Message : $"{error.GetType().Name} {error.StackTrace?.Split('\n')[0].Trim()}";
        (log ?? Log)($"{what} failed: {reason}");
        if (error is not SqliteException fault)
            return;
        DropBatch();
        if (!Storage.TrySwitchToMemory(fault))
            return;
        foreach (var player in online.Values.ToArray())
            Run(player, SessionRequests.WarnNotSaved);
    }

    private void EndBatch()
    {
        if (--openBatches > 0)
            return;
        try
        {
            Storage.Commit();
        }
        catch (Exception error)
        {
            Failed("Writing the players' data", error);
        }
        unsaved.ForEach(saved.Enqueue);
        unsaved.Clear();
        while (saved.TryDequeue(out var message))
        {
            message.To.Send(message.Text);
            if (message.Answer is { type: nameof(S2C_reg_login), code: RefusalCode.ServerFault })
                message.To.Close();
        }
    }

    private void DropBatch()
    {
        Store.Rollback();
        var lost = unsaved.ToArray();
        unsaved.Clear();
        unsaved.AddRange(lost.Select(message => message.AfterFailure(Settings.Errors.Server)).OfType<OutgoingMessage>());
    }

    public readonly struct Batch(GameServer server) : IDisposable
    {
        public void Dispose() => server.EndBatch();
    }
}
