using Microsoft.Data.Sqlite;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>
/// The rules of the game server. It knows neither sockets nor the system clock and runs on the thread of its caller: a host with
/// sockets, or a game that talks to it in the same process. Call <see cref="Tick"/> about once a second.
/// </summary>
public sealed class GameServer : IDisposable
{
    private readonly ServerClock clock;
    private readonly Dictionary<string, OnlinePlayer> online = [];
    private readonly List<Letter> waiting = [];
    private readonly Queue<Letter> durable = [];
    private int openBatches;
    private DateOnly today;

    /// <param name="clock">The present time with the player's time zone, which decides when a day ends.</param>
    /// <param name="home">The folder that keeps the players' data; without one they live as long as the server.</param>
    /// <param name="seed">Equal seeds make equal draws, codes and greetings.</param>
    /// <param name="waitsForDisk">Without it a loss of power may cost the last changes, a kill none. Many times faster for tests.</param>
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

    /// <summary>
    /// Begins a connection; the server writes its JSON texts to <paramref name="send"/>. After a login that failed by the server's own
    /// fault it asks to <paramref name="close"/>, so that the game tries again.
    /// </summary>
    public ClientSession Connect(Action<string> send, Action? close = null) => new(this, send, close);

    /// <summary>
    /// Work until the result is disposed shares one write to the disk, and its answers go out after it. Every request outside such a
    /// batch is one of its own.
    /// </summary>
    public Batch BeginBatch()
    {
        openBatches++;
        return new Batch(this);
    }

    /// <summary>Announces what time alone brings: ended timers and a new day.</summary>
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
                Run(player, CheckInRequests.PushNewDay);
            if (mustWarn)
                Run(player, SessionRequests.WarnNotSaved);
            if (player.NextCode <= now.ToUnixTimeSeconds())
                Run(player, SessionRequests.RepeatCode);
            if (player.HearsTimers && player.NextTimer <= now.ToUnixTimeSeconds())
                Run(player, TimerRequests.PushEnded);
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

    internal void Post(Letter letter) => waiting.Add(letter);

    /// <summary>Does something for a player that no request asked for.</summary>
    private void Run(OnlinePlayer player, Action<Call> work)
    {
        var call = new Call(this, null, player.Uid);
        try
        {
            work(call);
            call.Keep();
        }
        catch (Exception error)
        {
            Failed(work.Method.Name, error);
        }
    }

    /// <summary>After an error of the database nothing of the open batch can be relied on.</summary>
    internal void Failed(string what, Exception error, Action<string>? log = null)
    {
        // Messages of other errors may hold what a player has written.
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
        waiting.ForEach(durable.Enqueue);
        waiting.Clear();
        while (durable.TryDequeue(out var letter))
        {
            letter.To.Send(letter.Text);
            if (letter.Answer is { type: nameof(S2C_reg_login), code: RefusalCode.ServerFault })
                letter.To.HangUp();
        }
    }

    private void DropBatch()
    {
        Store.Rollback();
        var lost = waiting.ToArray();
        waiting.Clear();
        waiting.AddRange(lost.Select(letter => letter.AfterFailure(Settings.Errors.Server)).OfType<Letter>());
    }

    public readonly struct Batch(GameServer server) : IDisposable
    {
        public void Dispose() => server.EndBatch();
    }
}
