using System.Net;
using System.Net.NetworkInformation;

namespace Quillmoor.Engine;

public enum SocketState
{
    Connecting = 0, Open = 1, Closing = 2, Closed = 3, Unknown = 4,
}

/// <summary>A WebSocket. Its events are raised in order on the main thread.</summary>
public interface ISocket
{
    event Action? Opened;

    event Action<string>? TextReceived;

    event Action<byte[]>? BytesReceived;

    /// <summary>Raised once with the close code and the reason, also if the connection was never opened.</summary>
    event Action<int, string>? Closed;

    event Action<string>? Failed;

    SocketState State { get; }

    /// <summary>Connects to the server. <paramref name="timeout"/> is in seconds.</summary>
    void Open(double timeout = 6);

    /// <summary>Starts to raise events for messages. Messages that arrived earlier are delivered first.</summary>
    void StartReceive();

    /// <summary>Queues new messages until <see cref="StartReceive"/>. If the queue is full, the server has to wait.</summary>
    void StopReceive();

    void Send(string text);

    void Send(byte[] bytes);

    void Close(int code = 1000, string reason = "");
}

public sealed record WebRequest(string Address)
{
    /// <summary>Form fields. If set, the request is a POST.</summary>
    public IReadOnlyList<KeyValuePair<string, string>>? Form { get; init; }

    public double? Timeout { get; init; }

    public long MaxBytes { get; init; } = 64 << 20;

    /// <summary>Receives the body. <see cref="WebResult.Bytes"/> then stays empty.</summary>
    public IDownloadHandler? Handler { get; init; }
}

/// <summary>Receives a body in parts. The methods are called on another thread.</summary>
public interface IDownloadHandler
{
    void OnContentLength(long length);

    /// <summary>Returns false to cancel the download.</summary>
    bool OnData(byte[] data, int dataLength);

    /// <summary>Called once, even if the download has failed.</summary>
    void OnComplete();
}

/// <summary>The response to a web request.</summary>
public sealed class WebResult : IPending
{
    public bool IsDone { get; set; }

    public bool IsNetworkError { get; set; }

    public int Status { get; set; }

    public string Error { get; set; } = "";

    public byte[] Bytes { get; set; } = [];

    public bool IsOk => IsDone && !IsNetworkError && Status is >= 200 and < 300;
}

/// <summary>Creates sockets and sends web requests. A headless game replaces this class.</summary>
public class Network : IDisposable
{
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(2);
    private static readonly HttpClient Web = new(new SocketsHttpHandler { UseCookies = false, Proxy = new ProxyToOthers() }) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly List<ClientSocket> sockets = [];

    /// <summary>True if the computer is connected to a network.</summary>
    public virtual bool IsUp => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Returns true for http and https addresses.</summary>
    public static bool IsWebAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);

    /// <summary>Creates a socket that is not connected yet. An invalid address fails later, like an unreachable server.</summary>
    public virtual ISocket CreateSocket(string address)
    {
        sockets.RemoveAll(static old => old.State == SocketState.Closed);
        var socket = new ClientSocket(GameRun.Current, address);
        sockets.Add(socket);
        return socket;
    }

    /// <summary>Sends a web request. The result is completed in a later frame, even if the request fails.</summary>
    public virtual WebResult Send(WebRequest request)
    {
        var result = new WebResult();
        _ = Ask(request, result, GameRun.Current.MainThread);
        return result;
    }

    /// <summary>Closes all sockets and waits briefly for the last messages to be sent.</summary>
    public void Dispose()
    {
        foreach (var socket in sockets)
            socket.Close();
#pragma warning disable RS0030 // The game has ended, so there is nothing to block
        Task.WaitAll([.. sockets.Select(static socket => socket.Ended)], CloseTimeout);
#pragma warning restore RS0030
        GC.SuppressFinalize(this);
    }

    private static async Task Ask(WebRequest request, WebResult result, MainThreadQueue mainThread)
    {
        var (status, bytes, error) = (0, Array.Empty<byte>(), "");
        try
        {
            try
            {
                using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(request.Timeout ?? 60));
                using var message = new HttpRequestMessage(request.Form == null ? HttpMethod.Get : HttpMethod.Post, request.Address);
                if (request.Form != null)
                    message.Content = new FormUrlEncodedContent(request.Form);
                using var answer = await Web.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, limit.Token)
                    .ConfigureAwait(false);
                status = (int)answer.StatusCode;
                bytes = await ReadAll(answer, request, limit.Token).ConfigureAwait(false);
            }
            finally
            {
                // The handler may throw, for example because the disk is full.
                request.Handler?.OnComplete();
            }
        }
        catch (Exception e)
        {
            error = e is OperationCanceledException ? "No answer in time" : e.Message;
        }
        mainThread.Post(() =>
        {
            (result.Status, result.Bytes, result.Error, result.IsNetworkError) = (status, bytes, error, error.Length > 0);
            result.IsDone = true;
        });
    }

    private static async Task<byte[]> ReadAll(HttpResponseMessage answer, WebRequest request, CancellationToken token)
    {
        // The handler must not receive the body of an error response.
        var handler = answer.IsSuccessStatusCode ? request.Handler : null;
        handler?.OnContentLength(answer.Content.Headers.ContentLength ?? -1);
        using var all = new MemoryStream();
        await using var source = await answer.Content.ReadAsStreamAsync(token).ConfigureAwait(false);
        var part = new byte[16 << 10];
        var total = 0L;
        for (int count; (count = await source.ReadAsync(part, token).ConfigureAwait(false)) > 0;)
        {
            if ((total += count) > request.MaxBytes)
                throw new InvalidDataException("The response is too large");
            if (handler == null)
                all.Write(part, 0, count);
            else if (!handler.OnData(part, count))
                throw new IOException("The download was cancelled");
        }
        return all.ToArray();
    }

    /// <summary>Uses the system's proxy, except for addresses of this computer.</summary>
    private sealed class ProxyToOthers : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => HttpClient.DefaultProxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
