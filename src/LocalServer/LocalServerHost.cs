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
/// Runs a <see cref="GameServer"/> behind WebSockets that only this computer can reach. All requests are processed on one thread. Requests
/// that arrive during a write to the disk share the next write.
/// </summary>
public sealed class LocalServerHost : IDisposable
{
    public const int DefaultPort = 8066;

    private const int PortsToTry = 50;

    /// <summary>Lets the system choose a free port, because Windows may reserve the whole range that is tried first.</summary>
    private const int AnyPort = 0;

    private const int MaxConnectedPlayers = 400;
    private const int MaxUnauthenticated = 100;
    private const int MaxBatchSize = 200;
    private static readonly TimeSpan TickTime = TimeSpan.FromMilliseconds(500);
    private static readonly TimeSpan KeepAliveTime = TimeSpan.FromSeconds(30);

    private readonly Socket listener;
    private readonly Action<string> log;
    private readonly BlockingCollection<Action<GameServer>> work = [];
    private readonly CancellationTokenSource stopping = new();
    private readonly Thread thread;
    private readonly Task web;
    private readonly List<SocketClient> unauthenticated = [];
    private int players;

    private LocalServerHost(Socket listener, Func<GameServer> create, Action<string> log)
    {
        this.listener = listener;
        this.log = log;
        Address = $"ws://{listener.LocalEndPoint}/quillmoor/";
        thread = new Thread(() => RunServer(create)) { Name = "Game server", IsBackground = true };
        thread.Start();
        web = Task.Run(RunWeb);
    }

    public string Address { get; }

    /// <summary>Opens the port, or the next free one. Returns before the server is ready. A game that connects earlier waits.</summary>
    /// <param name="log">Receives errors.</param>
    /// <param name="owner">The player whose program starts the server.</param>
    public static LocalServerHost Start(string home, int port = DefaultPort, Action<string>? log = null, Owner? owner = null)
    {
        log ??= _ => { };
        return new LocalServerHost(Listen(port), () => new GameServer(TimeProvider.System.GetLocalNow, home, log: log) { Owner = owner }, log);
    }

    /// <summary>Closes all connections and stops the server. All answered requests are saved.</summary>
    public void Stop()
    {
        stopping.Cancel();
#pragma warning disable RS0030 // Blocking is harmless, because the program ends after this call
        web.Wait();
#pragma warning restore RS0030
        work.CompleteAdding();
        thread.Join();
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
            // The server has stopped.
        }
    }

    /// <summary>Adds a connection that has not logged in yet. If there are too many of them, the oldest one is closed.</summary>
    internal void Add(SocketClient client)
    {
        lock (unauthenticated)
        {
            unauthenticated.Add(client);
            if (unauthenticated.Count <= MaxUnauthenticated)
                return;
            unauthenticated[0].Abort();
            unauthenticated.RemoveAt(0);
        }
    }

    /// <summary>Counts a connection that has logged in. Returns false if there are too many.</summary>
    internal bool Admit(SocketClient player)
    {
        lock (unauthenticated)
            unauthenticated.Remove(player);
        return ++players <= MaxConnectedPlayers;
    }

    internal void Forget(SocketClient client, bool wasAdmitted)
    {
        lock (unauthenticated)
            unauthenticated.Remove(client);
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

    private void RunServer(Func<GameServer> create)
    {
        try
        {
            using var server = create();
            Work(server);
        }
        catch (Exception error)
        {
            log($"The game server has ended: {error}");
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
                for (var i = 1; i < MaxBatchSize && work.TryTake(out job); i++)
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
            log($"The game server continues after an error: {error.GetType().Name} {error.StackTrace}");
        }
    }

    /// <summary>Uses Kestrel without the usual web host. This halves the start time and leaves the handling of signals to the program.</summary>
    private async Task RunWeb()
    {
        try
        {
            var logs = NullLoggerFactory.Instance;
            var options = new KestrelServerOptions { AddServerHeader = false };
            options.Listen((IPEndPoint)listener.LocalEndPoint!);
            var transport = new SocketTransportOptions { CreateBoundListenSocket = _ => listener };
            var upgrade = new WebSocketOptions { KeepAliveInterval = KeepAliveTime, KeepAliveTimeout = KeepAliveTime };
            var connections = new SocketTransportFactory(Options.Create(transport), logs);
            using var server = new KestrelServer(Options.Create(options), connections, logs);
            var sockets = new WebSocketMiddleware(Serve, Options.Create(upgrade), logs);
            await server.StartAsync(new SocketApplication(sockets, log), CancellationToken.None);
            await Task.Delay(Timeout.Infinite, stopping.Token).ContinueWith(_ => { }, TaskScheduler.Default);
            await server.StopAsync(new CancellationToken(canceled: true));
        }
        catch (Exception error)
        {
            log($"The game server accepts no connections: {error}");
        }
    }

    private async Task Serve(HttpContext context)
    {
        // Rejects other host names, because a web page could point its own name to this computer and read the answers.
        var isLocalName = context.Request.Host.Host is "127.0.0.1" or "localhost";
        if (isLocalName && await WebPages.TryServe(context))
            return;
        // Only browsers send an origin, and no web page may connect.
        if (!isLocalName || !context.WebSockets.IsWebSocketRequest || context.Request.Headers.Origin.Count > 0)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        await new SocketClient(this, await context.WebSockets.AcceptWebSocketAsync(), log).Run(stopping.Token);
    }

    private sealed class SocketApplication(WebSocketMiddleware sockets, Action<string> log) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

        public Task ProcessRequestAsync(HttpContext context) => sockets.Invoke(context);

        public void DisposeContext(HttpContext context, Exception? exception)
        {
            if (exception != null)
                log($"A connection has ended with an error: {exception.GetType().Name} {exception.StackTrace}");
        }
    }
}
