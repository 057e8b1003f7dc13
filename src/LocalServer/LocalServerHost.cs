using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.AspNetCore.WebSockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Quillmoor.LocalServer;

/// <summary>
/// The game server behind WebSockets of this machine. The rules run on one thread of their own, and what is done while the disk writes
/// shares the next write.
/// </summary>
public sealed class LocalServerHost : IDisposable
{
    public const int DefaultPort = 8066;

    private const int PortsToTry = 50;

    /// <summary>Windows may keep whole ranges for itself, and then gives one that is free.</summary>
    private const int AnyPort = 0;

    private const int MostPlayers = 400;
    private const int MostStrangers = 100;
    private const int LargestBatch = 200;
    private static readonly TimeSpan TickTime = TimeSpan.FromMilliseconds(500);
    private static readonly TimeSpan Silence = TimeSpan.FromSeconds(30);

    private readonly Socket listener;
    private readonly Action<string> log;
    private readonly BlockingCollection<Action<GameServer>> work = [];
    private readonly CancellationTokenSource stopping = new();
    private readonly Thread rules;
    private readonly Task web;
    private readonly List<SocketClient> strangers = [];
    private readonly TaskCompletionSource<string?> sharedFolder = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private int players;

    private LocalServerHost(Socket listener, Func<GameServer> create, Action<string> log)
    {
        this.listener = listener;
        this.log = log;
        Address = $"ws://{listener.LocalEndPoint}/quillmoor/";
        rules = new Thread(() => RunRules(create)) { Name = "Game server", IsBackground = true };
        rules.Start();
        web = Task.Run(RunWeb);
    }

    public string Address { get; }

    /// <summary>
    /// Takes the port, or the next free one, and returns at once: a game that connects while the rest starts only waits a moment.
    /// </summary>
    /// <param name="log">Receives errors.</param>
    /// <param name="owner">The player whose program starts the server.</param>
    public static LocalServerHost Start(string home, int port = DefaultPort, Action<string>? log = null, Owner? owner = null)
    {
        log ??= _ => { };
        return new LocalServerHost(Listen(port), () => new GameServer(TimeProvider.System.GetLocalNow, home, log: log) { Owner = owner }, log);
    }

    /// <summary>Ends all connections. Everything that was answered is on the disk.</summary>
    public void Stop()
    {
        stopping.Cancel();
#pragma warning disable RS0030 // Whoever stops the server ends
        web.Wait();
#pragma warning restore RS0030
        work.CompleteAdding();
        rules.Join();
        listener.Dispose();
    }

    public void Dispose() => Stop();

    internal void Post(Action<GameServer> job)
    {
        try
        {
            work.Add(job);
        }
        catch (InvalidOperationException)
        {
            // The server has ended, and with it everybody who could want an answer.
        }
    }

    /// <summary>A connection stands among the strangers until its login. It never has to wait for a place there: the oldest one makes room.</summary>
    internal void Welcome(SocketClient stranger)
    {
        lock (strangers)
        {
            strangers.Add(stranger);
            if (strangers.Count <= MostStrangers)
                return;
            strangers[0].Abort();
            strangers.RemoveAt(0);
        }
    }

    /// <summary>False when there are too many players already.</summary>
    internal bool Admit(SocketClient player)
    {
        lock (strangers)
            strangers.Remove(player);
        return ++players <= MostPlayers;
    }

    internal void Forget(SocketClient client, bool wasAdmitted)
    {
        lock (strangers)
            strangers.Remove(client);
        players -= wasAdmitted ? 1 : 0;
    }

    private static Socket Listen(int port)
    {
        for (var next = port; ; next = next < port + PortsToTry ? next + 1 : AnyPort)
        {
            var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            try
            {
                socket.Bind(new IPEndPoint(IPAddress.Loopback, next));
                socket.Listen();
                return socket;
            }
            catch (SocketException) when (next != AnyPort)
            {
                socket.Dispose();
            }
        }
    }

    private void RunRules(Func<GameServer> create)
    {
        try
        {
            using var server = create();
            sharedFolder.SetResult(server.Settings.SharedFolder);
            Work(server);
        }
        catch (Exception error)
        {
            log($"The game server has ended: {error}");
            sharedFolder.TrySetResult(null);
            work.CompleteAdding();
            stopping.Cancel();
        }
    }

    private void Work(GameServer server)
    {
        var nextTick = TickTime;
        var start = TimeProvider.System.GetTimestamp();
        while (!work.IsCompleted)
        {
            if (work.TryTake(out var job, TickTime))
            {
                using var batch = server.BeginBatch();
                Do(job, server);
                for (var i = 1; i < LargestBatch && work.TryTake(out job); i++)
                    Do(job, server);
            }
            if (TimeProvider.System.GetElapsedTime(start) < nextTick)
                continue;
            nextTick = TimeProvider.System.GetElapsedTime(start) + TickTime;
            server.Tick();
        }
    }

    private void Do(Action<GameServer> job, GameServer server)
    {
        try
        {
            job(server);
        }
        catch (Exception error)
        {
            log($"The game server goes on after an error: {error.GetType().Name} {error.StackTrace}");
        }
    }

    /// <summary>Kestrel alone, without the host that usually surrounds it: half the start time, and signals stay the game's own.</summary>
    private async Task RunWeb()
    {
        try
        {
            var logs = NullLoggerFactory.Instance;
            var options = new KestrelServerOptions { AddServerHeader = false };
            options.Listen((IPEndPoint)listener.LocalEndPoint!);
            var transport = new SocketTransportOptions { CreateBoundListenSocket = _ => listener };
            var upgrade = new WebSocketOptions { KeepAliveInterval = Silence, KeepAliveTimeout = Silence };
            var connections = new SocketTransportFactory(Options.Create(transport), logs);
            using var server = new KestrelServer(Options.Create(options), connections, logs);
            var sockets = new WebSocketMiddleware(Serve, Options.Create(upgrade), logs);
            await server.StartAsync(new SocketApplication(sockets), CancellationToken.None);
            await Task.Delay(Timeout.Infinite, stopping.Token).ContinueWith(_ => { }, TaskScheduler.Default);
            await server.StopAsync(new CancellationToken(canceled: true));
        }
        catch (Exception error)
        {
            log($"The game server takes no connections: {error}");
        }
    }

    private async Task Serve(HttpContext context)
    {
        // A web page whose own name leads to this machine would pass for the server's.
        var isMeant = context.Request.Host.Host is "127.0.0.1" or "localhost";
        if (isMeant && await WebPages.TryServe(context, sharedFolder.Task))
            return;
        // Only a browser names an origin, and no web page has any business here.
        if (!isMeant || !context.WebSockets.IsWebSocketRequest || context.Request.Headers.Origin.Count > 0)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        await new SocketClient(this, await context.WebSockets.AcceptWebSocketAsync(), log).Run(stopping.Token);
    }

    private sealed class SocketApplication(WebSocketMiddleware sockets) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

        public Task ProcessRequestAsync(HttpContext context) => sockets.Invoke(context);

        public void DisposeContext(HttpContext context, Exception? exception)
        {
        }
    }
}
