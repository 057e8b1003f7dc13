namespace Quillmoor;

/// <summary>A socket to one of the server's addresses. Its callbacks can be replaced while it is open.</summary>
public sealed class IndexedWSConnection
{
    private readonly ISocket socket;
    private bool isClosed;

    public IndexedWSConnection(int index, string url)
    {
        Index = index;
        Url = url;
        socket = GameRun.Current.Network.CreateSocket(url);
        socket.Opened += () => OnOpen?.Invoke(this);
        socket.TextReceived += text => OnText?.Invoke(this, text);
        socket.BytesReceived += bytes => OnBytes?.Invoke(this, bytes);
        socket.Closed += (code, message) => OnClosed?.Invoke(this, code, message);
        socket.Failed += message => OnError?.Invoke(this, message);
    }

    /// <summary>Raised by <see cref="Finish"/>, when the game itself closes the connection.</summary>
    public event Action<IndexedWSConnection>? OnDone;

    public event Action<IndexedWSConnection>? OnOpen;

    public event Action<IndexedWSConnection, string>? OnText;

    public event Action<IndexedWSConnection, byte[]>? OnBytes;

    public event Action<IndexedWSConnection, int, string>? OnClosed;

    public event Action<IndexedWSConnection, string>? OnError;

    /// <summary>Index of the address in the list of addresses.</summary>
    public int Index { get; }

    public string Url { get; }

    public SocketState GetState() => isClosed ? SocketState.Unknown : socket.State;

    public void Open() => socket.Open();

    public void StartReceive() => socket.StartReceive();

    public void StopReceive() => socket.StopReceive();

    public void Send(string text) => socket.Send(text);

    public void Send(byte[] bytes) => socket.Send(bytes);

    /// <summary>Closes the socket without any further callback.</summary>
    public void Close()
    {
        isClosed = true;
        ClearCallbacks();
        socket.Close();
    }

    /// <summary>Closes the socket on purpose, so that its address does not lose score.</summary>
    public void Finish()
    {
        OnDone?.Invoke(this);
        OnDone = null;
        Close();
    }

    public void ClearCallbacks()
    {
        OnOpen = null;
        OnText = null;
        OnBytes = null;
        OnClosed = null;
        OnError = null;
    }
}
