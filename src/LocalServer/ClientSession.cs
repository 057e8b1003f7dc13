using System.Text;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>One connection of one game. Its requests are answered strictly in their order.</summary>
public sealed class ClientSession
{
    private const int MostReports = 50;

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

    /// <summary>Takes a text frame.</summary>
    public void Receive(string text) => ReceiveText(Encoding.UTF8.GetBytes(text));

    /// <summary>Takes a text frame as it came from the socket.</summary>
    public void ReceiveText(ReadOnlyMemory<byte> utf8)
    {
        if (!closed)
            server.Requests.Handle(server, this, utf8);
    }

    /// <summary>Takes a binary frame of any kind. One that cannot be read is dropped.</summary>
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

    /// <summary>Logs what is wrong with the messages of this connection, as long as there is some use in it.</summary>
    internal void Report(string fault)
    {
        if (reports++ < MostReports)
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

    internal void HangUp()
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
