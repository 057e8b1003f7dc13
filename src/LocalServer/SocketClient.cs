using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Quillmoor.LocalServer;

/// <summary>One WebSocket connection. Its limits are far above the needs of a game. They protect the other games from a broken one.</summary>
internal sealed class SocketClient(LocalServerHost host, WebSocket socket, Action<string> log)
{
    private const int MaxFrameSize = 1024 * 1024;
    private const int InitialBufferSize = 16 * 1024;
    private const int MaxUnanswered = 8;
    private const int MaxUnsent = 2 * 1024 * 1024;
    private const int RequestsPerSecond = 500;
    private static readonly TimeSpan LoginTimeout = TimeSpan.FromSeconds(15);

    private readonly Channel<string> outbox = Channel.CreateUnbounded<string>();
    private readonly SemaphoreSlim unanswered = new(MaxUnanswered);
    private byte[] buffer = new byte[InitialBufferSize];
    private ClientSession? session;
    private int unsent;
    private CancellationTokenSource? loginTimer;
    private bool isAdmitted;

    /// <summary>Serves the connection until it ends. Closes it if no login arrives within <see cref="LoginTimeout"/>.</summary>
    public async Task Run(CancellationToken stop)
    {
        var limit = loginTimer = CancellationTokenSource.CreateLinkedTokenSource(stop);
        limit.CancelAfter(LoginTimeout);
        host.Add(this);
        host.Post(server => session = server.Connect(Send, () => outbox.Writer.TryComplete()));
        var sending = SendAll(stop);
        try
        {
            await ReceiveAll(limit.Token);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            // The game has gone without closing the connection, or the time is up.
        }
        finally
        {
            outbox.Writer.TryComplete();
            host.Post(_ =>
            {
                session!.Closed();
                host.Forget(this, isAdmitted);
                limit.Dispose();
            });
            await sending;
        }
    }

    public void Abort() => socket.Abort();

    /// <summary>Queues a message without waiting. Closes the connection if the game does not read its messages.</summary>
    private void Send(string text)
    {
        if (Interlocked.Add(ref unsent, text.Length) <= MaxUnsent)
        {
            outbox.Writer.TryWrite(text);
        }
        else if (outbox.Writer.TryComplete())
        {
            log("A connection is closed because it does not read its answers");
            socket.Abort();
        }
    }

    private async Task SendAll(CancellationToken stop)
    {
        try
        {
            await foreach (var text in outbox.Reader.ReadAllAsync(stop))
            {
                await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, stop);
                Interlocked.Add(ref unsent, -text.Length);
            }
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, stop);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            socket.Abort();
        }
    }

    private async Task ReceiveAll(CancellationToken stop)
    {
        var second = TimeProvider.System.GetTimestamp();
        var requests = 0;
        while (true)
        {
            var (length, kind) = await ReceiveFrame(stop);
            if (kind == WebSocketMessageType.Close)
                return;
            if (length > MaxFrameSize)
            {
                log($"Dropped a frame of {length} bytes");
                continue;
            }
            if (++requests >= RequestsPerSecond)
            {
                var left = TimeSpan.FromSeconds(1) - TimeProvider.System.GetElapsedTime(second);
                if (left > TimeSpan.Zero)
                    await Task.Delay(left, stop);
                (second, requests) = (TimeProvider.System.GetTimestamp(), 0);
            }
            await unanswered.WaitAsync(stop);
            var frame = buffer[..(int)length];
            if (buffer.Length > InitialBufferSize * 4)
                buffer = new byte[InitialBufferSize];
            host.Post(_ => Handle(frame, kind));
        }
    }

    private void Handle(byte[] frame, WebSocketMessageType kind)
    {
        unanswered.Release();
        if (kind == WebSocketMessageType.Text)
            session!.ReceiveText(frame);
        else
            session!.Receive(frame);
        if (isAdmitted || session!.Player == null)
            return;
        isAdmitted = true;
        loginTimer!.CancelAfter(Timeout.InfiniteTimeSpan);
        if (!host.Admit(this) && !session.IsOwner)
            socket.Abort();
    }

    /// <summary>Reads one frame and returns its length. Bytes beyond <see cref="MaxFrameSize"/> are counted, but not stored.</summary>
    private async Task<(long Length, WebSocketMessageType Kind)> ReceiveFrame(CancellationToken stop)
    {
        long length = 0;
        while (true)
        {
            if (length == buffer.Length && length < MaxFrameSize)
                Array.Resize(ref buffer, buffer.Length * 2);
            var start = length < buffer.Length ? (int)length : 0;
            var part = await socket.ReceiveAsync(buffer.AsMemory(start), stop);
            length += part.Count;
            if (part.EndOfMessage)
                return (length, part.MessageType);
        }
    }
}
