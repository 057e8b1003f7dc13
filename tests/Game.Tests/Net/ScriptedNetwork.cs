using System.Text;
using Quillmoor.Engine;
using Quillmoor.Protocol;

namespace Quillmoor.Tests;

/// <summary>A network whose sockets and web answers are controlled by the test.</summary>
internal sealed class ScriptedNetwork : Network
{
    public List<ScriptedSocket> Sockets { get; } = [];

    public List<(WebRequest Request, WebResult Result)> Requests { get; } = [];

    /// <summary>First letters of the addresses that were tried, in order.</summary>
    public string Tried => string.Concat(Sockets.Select(static socket => socket.Name));

    /// <summary>Returns the latest socket to an address.</summary>
    public ScriptedSocket this[char name] => Sockets.FindLast(socket => socket.Name == name)!;

    public override bool IsUp => true;

    public override ISocket CreateSocket(string address)
    {
        Sockets.Add(new ScriptedSocket(address));
        return Sockets[^1];
    }

    public override WebResult Send(WebRequest request)
    {
        Requests.Add((request, new WebResult()));
        return Requests[^1].Result;
    }
}

internal sealed class ScriptedSocket(string address) : ISocket
{
    public event Action? Opened;

    public event Action<string>? TextReceived;

    public event Action<byte[]>? BytesReceived;

    public event Action<int, string>? Closed;

    public event Action<string>? Failed;

    public char Name => address[address.IndexOf("//", StringComparison.Ordinal) + 2];

    public SocketState State { get; private set; }

    public bool IsReceiving { get; private set; }

    public List<string> Texts { get; } = [];

    public List<byte[]> Frames { get; } = [];

    public void Open(double timeout = 6) { }

    public void StartReceive() => IsReceiving = true;

    public void StopReceive() => IsReceiving = false;

    public void Send(string text) => Texts.Add(text);

    public void Send(byte[] bytes) => Frames.Add(bytes);

    public void Close(int code = 1000, string reason = "") => State = SocketState.Closed;

    public void Accept()
    {
        State = SocketState.Open;
        Opened?.Invoke();
    }

    /// <summary>Ends the connection, or the attempt to connect, with an error.</summary>
    public void Fail(string why = "refused")
    {
        State = SocketState.Closed;
        Failed?.Invoke(why);
        Closed?.Invoke(1006, why);
    }

    public void End(int code)
    {
        State = SocketState.Closed;
        Closed?.Invoke(code, "");
    }

    public void Say(string text) => TextReceived?.Invoke(text);

    public void Say(byte[] frame) => BytesReceived?.Invoke(frame);

    /// <summary>Returns the sent messages, from text and binary frames.</summary>
    public IEnumerable<string> SentMessages() => Texts.Concat(Frames.Select(static frame =>
        JsonEncryptUtil.TryDecode(frame, out var json, out _) ? Encoding.UTF8.GetString(json.Span) : "unreadable"));
}
