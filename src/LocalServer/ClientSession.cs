using System.Text;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>One connection of a game. Its requests are answered in the order in which they arrive.</summary>
public sealed class ClientSession
{
    private const int MaxReports = 50;

    private readonly GameServer server;
    private readonly Action<string> send;
    private readonly Action? close;
    private bool closed;
    private int reports;

    internal ClientSession(GameServer server, Action<string> send, Action? close)
    {
        this.server = server;
        this.send = send;
        this.close = close;
    }

    internal OnlinePlayer? Player { get; private set; }

    /// <summary>True if the game has logged in with the key of the server's owner.</summary>
    internal bool IsOwner { get; set; }

    /// <summary>Processes a text frame.</summary>
    public void Receive(string text) => ReceiveText(Encoding.UTF8.GetBytes(text));

    /// <summary>Processes a text frame in UTF-8.</summary>
    public void ReceiveText(ReadOnlyMemory<byte> utf8)
    {
        if (!closed)
            server.Requests.Handle(server, this, utf8);
    }

    /// <summary>Processes a binary frame. Frames that cannot be decoded are dropped.</summary>
    public void Receive(ReadOnlyMemory<byte> frame)
    {
        if (JsonEncryptUtil.TryDecode(frame, out var json, out var reason))
            ReceiveText(json);
        else
            Report($"Dropped a frame: {reason}");
    }

    public void Closed()
    {
        if (closed)
            return;
        closed = true;
        Leave();
    }

    /// <summary>Logs an error of this connection. After <see cref="MaxReports"/> errors the rest is dropped.</summary>
    internal void Report(string fault)
    {
        if (reports++ < MaxReports)
            server.Log(fault);
    }

    internal void Enter(string uid)
    {
        if (Player?.Uid == uid)
            return;
        Leave();
        Player = server.GoOnline(uid, this);
    }

    internal void Send(string text)
    {
        if (!closed)
            send(text);
    }

    internal void Close()
    {
        if (!closed)
            close?.Invoke();
    }

    private void Leave()
    {
        if (Player is { } player)
            server.GoOffline(player, this);
        Player = null;
    }
}
