using System.Net;
using System.Net.NetworkInformation;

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

    /// <summary>Keeps what arrives from now on, as before <see cref="StartReceive"/>. When too much waits, the other side has to wait too.</summary>
    void StopReceive();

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

    /// <summary>Takes the body in place of the result.</summary>
    public IDownloadHandler? Handler { get; init; }
}

/// <summary>Takes a body piece by piece, on another thread than the game's.</summary>
public interface IDownloadHandler
{
    void OnContentLength(long length);

    /// <summary>False ends the transfer.</summary>
    bool OnData(byte[] data, int dataLength);

    /// <summary>Runs once, whether the whole body came or not.</summary>
    void OnComplete();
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
public class Network : IDisposable
{
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(2);
    private static readonly HttpClient Web = new(new SocketsHttpHandler { UseCookies = false, Proxy = new ProxyToOthers() }) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly List<ClientSocket> sockets = [];

    /// <summary>Whether this machine is in any network but its own.</summary>
    public virtual bool IsUp => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Whether a text is the address of a web server, and not of a file or of another program.</summary>
    public static bool IsWebAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);

    /// <summary>Makes a socket that is not open yet. An address that is none fails like one where nobody answers.</summary>
    public virtual ISocket CreateSocket(string address)
    {
        sockets.RemoveAll(static old => old.State == SocketState.Closed);
        var socket = new ClientSocket(GameRun.Current, address);
        sockets.Add(socket);
        return socket;
    }

    /// <summary>Asks a web server. The result is done in a later frame, whatever happens.</summary>
    public virtual WebResult Send(WebRequest request)
    {
        var result = new WebResult();
        _ = Ask(request, result, GameRun.Current.MainThread);
        return result;
    }

    /// <summary>Closes what is open and waits a moment for what was sent last.</summary>
    public void Dispose()
    {
        foreach (var socket in sockets)
            socket.Close();
#pragma warning disable RS0030 // The game has ended: nothing else runs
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
                // Its last bytes may find a full disk.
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
        // What comes with a refusal is no part of what was asked for.
        var handler = answer.IsSuccessStatusCode ? request.Handler : null;
        handler?.OnContentLength(answer.Content.Headers.ContentLength ?? -1);
        using var all = new MemoryStream();
        await using var source = await answer.Content.ReadAsStreamAsync(token).ConfigureAwait(false);
        var part = new byte[16 << 10];
        var total = 0L;
        for (int count; (count = await source.ReadAsync(part, token).ConfigureAwait(false)) > 0;)
        {
            if ((total += count) > request.MaxBytes)
                throw new InvalidDataException("The answer is too large");
            if (handler == null)
                all.Write(part, 0, count);
            else if (!handler.OnData(part, count))
                throw new IOException("The answer was not taken");
        }
        return all.ToArray();
    }

    /// <summary>The system's proxy, which cannot reach this very machine.</summary>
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
