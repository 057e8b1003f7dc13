namespace Quillmoor.Engine;

public enum SocketState
{
    Connecting = 0, Open = 1, Closing = 2, Closed = 3, Unknown = 4,
}

/// <summary>One WebSocket. Its events arrive in order on the main thread.</summary>
public interface ISocket
{
    event Action? Opened;

    event Action<string>? TextReceived;

    event Action<byte[]>? BytesReceived;

    /// <summary>Code and reason; raised once, also when the connection never opened.</summary>
    event Action<int, string>? Closed;

    event Action<string>? Failed;

    SocketState State { get; }

    /// <summary>Connects; gives up after the stated time.</summary>
    void Open(double timeout = 6);

    /// <summary>What arrives before this call is kept and delivered by it.</summary>
    void StartReceive();

    void Send(string text);

    void Send(byte[] bytes);

    void Close(int code = 1000, string reason = "");
}

public sealed record WebRequest(string Address)
{
    /// <summary>Fields of a form; with one the request is a POST.</summary>
    public IReadOnlyList<KeyValuePair<string, string>>? Form { get; init; }

    public double? Timeout { get; init; }

    public long MaxBytes { get; init; } = 64 << 20;
}

/// <summary>The answer of a web request, once it is done.</summary>
public sealed class WebResult : IPending
{
    public bool IsDone { get; set; }

    public bool IsNetworkError { get; set; }

    public int Status { get; set; }

    public string Error { get; set; } = "";

    public byte[] Bytes { get; set; } = [];

    public bool IsOk => IsDone && !IsNetworkError && Status is >= 200 and < 300;
}

/// <summary>Opens sockets and asks web servers. A headless game replaces it by one that stays in the process.</summary>
public class Network
{
    public virtual ISocket CreateSocket(string address) => throw new NotSupportedException();

    public virtual WebResult Send(WebRequest request) => throw new NotSupportedException();
}
