/*
 * Runs one WebSocket connection on background tasks and reports to the main thread. `Open` starts
 * `Live`, which connects and then runs `Write` and `Read` side by side until the connection ends.
 * `Send` only fills a channel that `Write` empties, while `Read` posts complete messages to
 * `Receive`, which delivers them or holds them until `StartReceive` is called. The counter
 * `waiting` is shared by both sides, so that `Read` pauses when the game falls behind. `Close`
 * completes the channel, and `ReportEnd` raises the last events once the socket is disposed.
 */
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Quillmoor.Engine;

/// <summary>A WebSocket that works on other threads and raises its events on the main thread.</summary>
internal sealed class ClientSocket(GameRun run, string address) : ISocket
{
    private const int AbnormalEnd = 1006;
    /// <summary>
    /// 64 MiB. A longer message is read to its end and dropped, but the connection stays open.
    /// </summary>
    private const int MaxMessageBytes = 64 << 20;

    /// <summary>Received bytes that the game has not processed yet. Above this limit the socket stops reading.</summary>
    private const int MaxQueuedBytes = 4 << 20;

    private static readonly TimeSpan LookAgain = TimeSpan.FromMilliseconds(20);

    // If the other side is silent for the sum of these times, the connection is lost.
    private static readonly TimeSpan PingInterval = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan PingTimeout = TimeSpan.FromSeconds(10);

    /// <summary>
    /// Has no lock, so `StartReceive` and `Close` must run on the main thread, as `Receive` does.
    /// </summary>
    private readonly Queue<(WebSocketMessageType Kind, byte[] Bytes)> held = new();
    /// <summary>
    /// Messages sent before the connection is open wait here. Once the writer is completed,
    /// `TryWrite` returns false and the message is dropped.
    /// </summary>
    private readonly Channel<(WebSocketMessageType Kind, byte[] Bytes)> sending = System.Threading.Channels.Channel.CreateUnbounded<(WebSocketMessageType, byte[])>();
    private readonly CancellationTokenSource ending = new();
    private readonly ClientWebSocket socket = new();
    private bool isOpened;
    private bool isReceiving;
    private long waiting;
    /// <summary>
    /// `Write` reads this after the channel is drained, so `Close` must set it before it completes
    /// the writer.
    /// </summary>
    private (int Code, string Reason) farewell = (1000, "");

    public event Action? Opened;

    public event Action<string>? TextReceived;

    public event Action<byte[]>? BytesReceived;

    public event Action<int, string>? Closed;

    public event Action<string>? Failed;

    public SocketState State { get; private set; }

    /// <summary>Completes when all messages are sent and the socket is closed.</summary>
    public Task Ended { get; private set; } = Task.CompletedTask;

    public void Open(double timeout = 6)
    {
        if (isOpened)
            return;
        isOpened = true;
        (socket.Options.KeepAliveInterval, socket.Options.KeepAliveTimeout) = (PingInterval, PingTimeout);
        Ended = Task.Run(() => Live(TimeSpan.FromSeconds(timeout)));
    }

    public void StartReceive()
    {
        isReceiving = true;
        // Checks the flag each time, because a handler may call `StopReceive` while the held
        // messages are delivered.
        while (isReceiving && held.TryDequeue(out var message))
            Deliver(message.Kind, message.Bytes);
    }

    public void StopReceive() => isReceiving = false;

    public void Send(string text) => sending.Writer.TryWrite((WebSocketMessageType.Text, Encoding.UTF8.GetBytes(text)));

    public void Send(byte[] bytes) => sending.Writer.TryWrite((WebSocketMessageType.Binary, bytes));

    /// <summary>Closes the socket after all queued messages are sent.</summary>
    public void Close(int code = 1000, string reason = "")
    {
        if (State is SocketState.Closing or SocketState.Closed)
            return;
        farewell = (code, reason);
        // There is no connection to close yet, so this aborts `ConnectAsync` and `Live` ends
        // through its catch block.
        if (State == SocketState.Connecting)
            ending.Cancel();
        State = SocketState.Closing;
        sending.Writer.TryComplete();
        held.Clear();
        // The held messages are gone without being delivered. If their bytes still counted, `Read`
        // could wait forever and miss the close frame of the other side.
        Interlocked.Exchange(ref waiting, 0);
    }

    private async Task Live(TimeSpan timeout)
    {
        // This code remains if an exception ends the connection before `Read` returns a close
        // code.
        var end = (Code: AbnormalEnd, Reason: "");
        string? failure = null;
        var isOpen = false;
        try
        {
            // Parsed inside the try block, so a malformed address is reported through `Failed` and
            // `Closed`.
            var target = new Uri(address);
            if (target.IsLoopback)
                socket.Options.Proxy = null;
            using (var limit = CancellationTokenSource.CreateLinkedTokenSource(ending.Token))
            {
                // The timeout limits only the connection attempt, because `Read` and `Write` don't
                // use this token.
                limit.CancelAfter(timeout);
                await socket.ConnectAsync(target, limit.Token);
            }
            isOpen = true;
            // Posted before `Read` starts, because `Receive` drops messages while the state is not
            // `Open`.
            run.MainThread.Post(ReportOpen);
            var writing = Write();
            end = await Read();
            // The other side has closed. Completing the channel lets `Write` send what is left,
            // answer with a close frame and finish.
            sending.Writer.TryComplete();
            await writing;
        }
        catch (Exception e)
        {
            end.Reason = e.Message;
            // A lost connection counts as closed, not as failed.
            failure = isOpen ? null : e.Message;
        }
        finally
        {
            socket.Dispose();
        }
        run.MainThread.Post(() => ReportEnd(end.Code, end.Reason, failure));
    }

    /// <summary>
    /// The only place that sends, one message after the other, because a `ClientWebSocket` allows
    /// just one outstanding send.
    /// </summary>
    private async Task Write()
    {
        try
        {
            await foreach (var (kind, bytes) in sending.Reader.ReadAllAsync())
                await socket.SendAsync(bytes, kind, endOfMessage: true, CancellationToken.None);
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await socket.CloseOutputAsync((WebSocketCloseStatus)farewell.Code, farewell.Reason, CancellationToken.None);
        }
        catch (Exception)
        {
            // `Read` fails as well and reports the loss.
            socket.Abort();
        }
    }

    private async Task<(int Code, string Reason)> Read()
    {
        var part = new byte[16 << 10];
        using var message = new MemoryStream();
        long length = 0;
        while (true)
        {
            // Checked before each part, not against the size of the next message. With exactly 4
            // MiB waiting, another message of up to 64 MiB is still accepted.
            while (Interlocked.Read(ref waiting) > MaxQueuedBytes)
                await Task.Delay(LookAgain);
            var got = await socket.ReceiveAsync(part.AsMemory(), CancellationToken.None);
            if (got.MessageType == WebSocketMessageType.Close)
                return ((int)(socket.CloseStatus ?? WebSocketCloseStatus.NormalClosure), socket.CloseStatusDescription ?? "");
            // Counts on beyond the limit while the buffer stops growing, so the log shows the full
            // size.
            length += got.Count;
            if (length <= MaxMessageBytes)
                message.Write(part, 0, got.Count);
            if (!got.EndOfMessage)
                continue;
            if (length <= MaxMessageBytes)
            {
                var bytes = message.ToArray();
                // Counted before the post, because the main thread may subtract the bytes
                // immediately.
                Interlocked.Add(ref waiting, bytes.Length);
                run.MainThread.Post(() => Receive(got.MessageType, bytes));
            }
            else
            {
                run.Log.Error($"A message of {length} bytes was dropped");
            }
            length = 0;
            message.SetLength(0);
        }
    }

    private void ReportOpen()
    {
        // `Close` may have been called after the connection was made but before this ran.
        if (State != SocketState.Connecting)
            return;
        State = SocketState.Open;
        Opened?.Invoke();
    }

    /// <summary>
    /// `Closed` follows in both cases, after `Failed` if the connection was never made. The state
    /// is set first, so handlers already see it.
    /// </summary>
    private void ReportEnd(int code, string reason, string? failure)
    {
        State = SocketState.Closed;
        if (failure != null)
            Failed?.Invoke(failure);
        Closed?.Invoke(code, reason);
    }

    private void Receive(WebSocketMessageType kind, byte[] bytes)
    {
        if (State != SocketState.Open)
            Interlocked.Add(ref waiting, -bytes.Length);
        else if (isReceiving)
            Deliver(kind, bytes);
        else
            held.Enqueue((kind, bytes));
    }

    private void Deliver(WebSocketMessageType kind, byte[] bytes)
    {
        // Subtracted before the event, so an exception in a handler can't leave the count too high
        // and stall `Read`.
        Interlocked.Add(ref waiting, -bytes.Length);
        if (kind == WebSocketMessageType.Text)
            TextReceived?.Invoke(Encoding.UTF8.GetString(bytes));
        else
            BytesReceived?.Invoke(bytes);
    }
}
