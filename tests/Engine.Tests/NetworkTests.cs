using System.Net;
using System.Net.WebSockets;
using System.Text;
using Quillmoor.Engine;
using Xunit;
using WebRequest = Quillmoor.Engine.WebRequest;

namespace Quillmoor.Tests;

public sealed class NetworkTests : IDisposable
{
    private readonly HttpListener server = new();
    private readonly string address;

    public NetworkTests()
    {
        for (var port = 27000 + Environment.ProcessId % 1000; ; port++)
        {
            try
            {
                address = $"localhost:{port}/";
                server.Prefixes.Clear();
                server.Prefixes.Add("http://" + address);
                server.Start();
                return;
            }
            catch (HttpListenerException)
            {
                // Another program uses this port.
            }
        }
    }

    private static CancellationToken Token => TestContext.Current.CancellationToken;

    public void Dispose() => server.Close();

    [Fact]
    public void A_socket_keeps_early_messages_in_order_and_closes_once()
    {
        using var host = TestHost.Create();
        var (seen, heard) = (new List<string>(), "");
        var socket = Open(host, seen);
        var serving = Task.Run(async () =>
        {
            var other = (await (await server.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
            await other.SendAsync("early"u8.ToArray(), WebSocketMessageType.Text, true, Token);
            await other.SendAsync(new byte[100_000], WebSocketMessageType.Binary, true, Token);
            var buffer = new byte[100];
            heard = Encoding.UTF8.GetString(buffer, 0, (await other.ReceiveAsync(buffer, Token)).Count);
            await other.CloseAsync((WebSocketCloseStatus)4001, "enough", Token);
        }, Token);
        Wait(host, () => socket.State == SocketState.Open);
        host.Advance(0.1);
        Assert.Equal(["open"], seen);

        socket.StartReceive();
        Wait(host, () => seen.Count == 3);
        socket.Send("answer");
        Wait(host, () => socket.State == SocketState.Closed && serving.IsCompleted);
        Assert.Equal("answer", heard);
        socket.Send("too late");
        socket.Close();
        host.Advance(0.1);
        Assert.Equal(["open", "early", "100000 bytes", "closed 4001 enough"], seen);
    }

    [Theory]
    [InlineData("ws://localhost:1/")]
    [InlineData("http://localhost:1/")]
    [InlineData("nonsense")]
    public void A_socket_without_a_server_fails_and_closes_once(string nobody)
    {
        using var host = TestHost.Create();
        var seen = new List<string>();
        var socket = Open(host, seen, nobody);
        Wait(host, () => socket.State == SocketState.Closed);
        host.Advance(0.1);
        Assert.Equal(["failed", "closed"], seen.Select(static line => line.Split(' ')[0]));
    }

    [Fact]
    public void Unread_messages_do_not_fill_the_memory_and_a_lost_connection_is_closed()
    {
        using var host = TestHost.Create();
        var (seen, sent) = (new List<string>(), 0);
        var socket = Open(host, seen);
        _ = Task.Run(async () =>
        {
            var other = (await (await server.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
            for (; sent < 60; sent++)
                await other.SendAsync(new byte[1 << 20], WebSocketMessageType.Binary, true, Token);
        }, Token);
        Wait(host, () => sent > 4);
        Assert.False(SpinWait.SpinUntil(() => sent == 60, 500));

        socket.StartReceive();
        Wait(host, () => seen.Count == 61);
        server.Abort();
        Wait(host, () => socket.State == SocketState.Closed);
        host.Advance(0.1);
        Assert.Equal(["open", "1048576 bytes", "closed"], seen.Select(static line => line.Split(" 1006")[0]).Distinct());
    }

    [Fact]
    public void A_web_request_ends_after_every_kind_of_error()
    {
        // Requests to this computer must not use the proxy.
        HttpClient.DefaultProxy = new WebProxy("127.0.0.1:1");
        using var host = TestHost.Create();
        var (web, sent) = (host.Run.Network, "");
        _ = Task.Run(async () =>
        {
            var context = await server.GetContextAsync();
            sent = await new StreamReader(context.Request.InputStream).ReadToEndAsync(Token);
            context.Response.StatusCode = 404;
            context.Response.Close("lost"u8.ToArray(), false);
            for (var i = 0; i < 2; i++)
                (await server.GetContextAsync()).Response.Close(new byte[11], false);
        }, Token);
        var form = web.Send(new WebRequest("http://" + address) { Form = [new("", "{a}")] });
        Wait(host, () => form.IsDone);
        Assert.Equal("=%7Ba%7D", sent);
        Assert.Equal((404, false, false, "lost"), (form.Status, form.IsOk, form.IsNetworkError, Encoding.UTF8.GetString(form.Bytes)));

        var large = web.Send(new WebRequest("http://" + address) { MaxBytes = 10 });
        Wait(host, () => large.IsDone);
        var lost = web.Send(new WebRequest("http://" + address) { Handler = new FullDisk() });
        Wait(host, () => lost.IsDone);
        Assert.Equal((false, "full"), (lost.IsOk, lost.Error));
        var slow = web.Send(new WebRequest("http://" + address) { Timeout = 0.1 });
        Wait(host, () => slow.IsDone);
        Assert.Equal(("The response is too large", "No answer in time"), (large.Error, slow.Error));
    }

    private ISocket Open(HeadlessHost host, List<string> seen, string? to = null)
    {
        var socket = host.Run.Network.CreateSocket(to ?? "ws://" + address);
        socket.Opened += () => seen.Add("open");
        socket.TextReceived += seen.Add;
        socket.BytesReceived += bytes => seen.Add($"{bytes.Length} bytes");
        socket.Failed += error => seen.Add($"failed {error}");
        socket.Closed += (code, reason) => seen.Add($"closed {code} {reason}");
        socket.Open(timeout: 60);
        // A second call does nothing.
        socket.Open();
        return socket;
    }

    private static void Wait(HeadlessHost host, Func<bool> test) => Assert.True(SpinWait.SpinUntil(() =>
    {
        host.Advance(0.01);
        return test();
    }, 60_000));

    private sealed class FullDisk : IDownloadHandler
    {
        public void OnContentLength(long length) { }

        public bool OnData(byte[] data, int dataLength) => true;

        public void OnComplete() => throw new IOException("full");
    }
}
