using Quillmoor.Engine;
using Quillmoor.LocalServer;

namespace Quillmoor.Headless;

/// <summary>Connects a game to a server in the same process. Both use the game's clock.</summary>
public sealed class ServerNetwork : Network
{
    private readonly List<PipeSocket> sockets = [];

    /// <summary>The server, or null if it is unreachable.</summary>
    public GameServer? Server { get; set; }

    public override bool IsUp => true;

    public override ISocket CreateSocket(string address)
    {
        var socket = new PipeSocket(this);
        sockets.Add(socket);
        return socket;
    }

    /// <summary>Returns the response to a web request by its address. If null, every web request fails.</summary>
    public Func<string, byte[]?>? Web { get; set; }

    public override WebResult Send(WebRequest request) => Web?.Invoke(request.Address) is { } bytes
        ? new() { IsDone = true, Status = 200, Bytes = bytes }
        : new() { IsDone = true, IsNetworkError = true, Error = "No web in this process" };

    /// <summary>Closes all connections as if they were lost.</summary>
    public void Cut()
    {
        foreach (var socket in sockets.ToArray())
            socket.Lose(1006, "cut");
    }

    /// <summary>A connection in memory. Messages arrive in the next frame.</summary>
    private sealed class PipeSocket(ServerNetwork network) : ISocket
    {
        private readonly GameRun run = GameRun.Current;
        private readonly Queue<string> held = new();
        private readonly Queue<Action<ClientSession>> sent = new();
        private ClientSession? session;
        private bool isReceiving;

        public event Action? Opened;

        public event Action<string>? TextReceived;

        public event Action<byte[]>? BytesReceived { add { } remove { } }

        public event Action<int, string>? Closed;

        public event Action<string>? Failed { add { } remove { } }

        public SocketState State { get; private set; }

        public void Open(double timeout = 6) => Later(() =>
        {
            if (network.Server == null)
            {
                Lose(1006, "refused");
                return;
            }
            session = network.Server.Connect(text => Later(() => Receive(text)), () => Later(() => Lose(1011, "closed by the server")));
            State = SocketState.Open;
            Opened?.Invoke();
        });

        public void StartReceive()
        {
            isReceiving = true;
            while (isReceiving && held.TryDequeue(out var text))
                TextReceived?.Invoke(text);
        }

        public void StopReceive() => isReceiving = false;

        public void Send(string text) => Send(to => to.Receive(text));

        public void Send(byte[] bytes) => Send(to => to.Receive(bytes));

        /// <summary>Closes the connection. Messages that were sent before still arrive.</summary>
        public void Close(int code = 1000, string reason = "")
        {
            Flush();
            Lose(code, reason);
        }

        public void Lose(int code, string reason)
        {
            if (State == SocketState.Closed)
                return;
            State = SocketState.Closed;
            session?.Closed();
            session = null;
            network.sockets.Remove(this);
            Later(() => Closed?.Invoke(code, reason));
        }

        private void Send(Action<ClientSession> message)
        {
            sent.Enqueue(message);
            Later(Flush);
        }

        private void Flush()
        {
            while (session != null && sent.TryDequeue(out var message))
                message(session);
        }

        private void Receive(string text)
        {
            if (State != SocketState.Open)
                return;
            if (isReceiving)
                TextReceived?.Invoke(text);
            else
                held.Enqueue(text);
        }

        private void Later(Action call) => run.MainThread.Post(call);
    }
}
