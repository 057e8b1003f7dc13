using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Tests the server through real sockets.</summary>
public sealed class ServerSocketTests : IDisposable
{
    private const string Login = """{"id":1,"type":"C2S_reg_login","data":{"crypt_info":{"uid":"ann"}}}""";

    private static readonly CancellationToken Stop = TestContext.Current.CancellationToken;

    private readonly string home = Directory.CreateTempSubdirectory("quillmoor-").FullName;

    public void Dispose() => Directory.Delete(home, recursive: true);

    [Fact]
    public async Task Text_and_binary_frames_are_read_and_invalid_ones_do_no_harm()
    {
        using var host = LocalServerHost.Start(home, 18066);
        using var neighbour = LocalServerHost.Start(Path.Combine(home, "b"), 18066);
        Assert.NotEqual(host.Address, neighbour.Address);

        using var text = await Connect(host.Address);
        using var binary = await Connect(host.Address + "/8006/");
        await Send(text, Login);
        Assert.Equal("S2C_reg_login", (string)(await ReceiveAnswer(text, 1))["type"]!);

        var random = new Random(5);
        foreach (var size in (int[])[0, 1, 2, 5, 40, 900, 70_000, 3_000_000])
        {
            var noise = new byte[size];
            random.NextBytes(noise);
            await binary.SendAsync(noise, WebSocketMessageType.Binary, endOfMessage: true, Stop);
        }

        string[] nonsense =
            ["", "null", "[]", "{}", """{"type":5}""", """{"type":"C2S_info","id":"x"}""", new string('[', 100_000), Login[..50]];
        foreach (var message in nonsense)
            await Send(binary, message);
        var login = JsonEncryptUtil.PackCipherFrame(Encoding.UTF8.GetBytes(Login), 13);
        await binary.SendAsync(login, WebSocketMessageType.Binary, endOfMessage: true, Stop);
        Assert.Equal("ann", (string)(await ReceiveAnswer(binary, 1))["data"]!["uid"]!);

        await Send(text, """{"id":2,"type":"C2S_heartbeat"}""");
        Assert.Equal("S2C_heartbeat", (string)(await ReceiveAnswer(text, 2))["type"]!);
        await text.CloseAsync(WebSocketCloseStatus.NormalClosure, null, Stop);
    }

    [Fact]
    public async Task A_game_that_floods_the_server_is_slowed_down_and_one_that_reads_nothing_is_disconnected()
    {
        using var host = LocalServerHost.Start(home, 18066);
        var start = Stopwatch.GetTimestamp();
        using var eager = await Connect(host.Address);
        await Send(eager, Login);
        for (var id = 2; id <= 501; id++)
            await Send(eager, $$"""{"id":{{id}},"type":"C2S_heartbeat"}""");

        using var deaf = await Connect(host.Address);
        await Send(deaf, Login);
        await Send(deaf, $$$"""{"type":"C2S_preferences","data":{"date":"{{{new string('x', 500_000)}}}"}}""");
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            while (true)
                await Send(deaf, Login);
        });

        await ReceiveAnswer(eager, 501);
        Assert.True(Stopwatch.GetElapsedTime(start) >= TimeSpan.FromSeconds(1));
    }

    [Fact]
    public async Task An_error_that_ends_a_connection_is_logged()
    {
        var fault = new TaskCompletionSource<string>();
        using var host = LocalServerHost.Start(home, 18066, line =>
        {
            if (line.StartsWith("Dropped", StringComparison.Ordinal))
                throw new InvalidDataException("on purpose");
            fault.TrySetResult(line);
        });
        using var socket = await Connect(host.Address);
        await Send(socket, new string('x', 2_000_000));
        Assert.Contains(nameof(InvalidDataException), await fault.Task.WaitAsync(Stop));
    }

    [Fact]
    public async Task A_web_page_cannot_reach_the_server()
    {
        using var host = LocalServerHost.Start(home, 18066);
        using var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader("Origin", "https://example.com");
        await Assert.ThrowsAsync<WebSocketException>(() => socket.ConnectAsync(new Uri(host.Address), Stop));
    }

    [Fact]
    public async Task Every_page_that_a_table_links_to_exists()
    {
        using var host = LocalServerHost.Start(home, 18066);
        using var browser = new HttpClient { BaseAddress = new Uri("http" + host.Address["ws".Length..]) };
        var links = Tables.Rows("AppCommon").Select(row => $"{row["staticValue"]}").Where(value => value.StartsWith('/')).ToArray();

        Assert.NotEmpty(links);
        foreach (var link in links)
            Assert.StartsWith("<!doctype html>", await browser.GetStringAsync(link, Stop));
        Assert.Equal(System.Net.HttpStatusCode.Forbidden, (await browser.GetAsync("/", Stop)).StatusCode);
        browser.DefaultRequestHeaders.Host = "page.example";
        Assert.Equal(System.Net.HttpStatusCode.Forbidden, (await browser.GetAsync(links[0], Stop)).StatusCode);
    }

    [Fact]
    public async Task Idle_connections_do_not_lock_players_out()
    {
        using var host = LocalServerHost.Start(home, 18066);
        var idle = new List<ClientWebSocket>();
        for (var i = 0; i < 150; i++)
            idle.Add(await Connect(host.Address));
        using var player = await Connect(host.Address);
        await Send(player, Login);
        Assert.Equal("ann", (string)(await ReceiveAnswer(player, 1))["data"]!["uid"]!);
        await Assert.ThrowsAnyAsync<WebSocketException>(() => ReceiveAnswer(idle[0], 1));
        idle.ForEach(static socket => socket.Dispose());
    }

    [Fact]
    public async Task Players_of_other_programs_do_not_lock_the_owner_out()
    {
        var key = new string('k', 32);
        using var host = LocalServerHost.Start(home, 18066, owner: new Owner(key, null));
        var others = new List<ClientWebSocket>();
        foreach (var group in Enumerable.Range(0, 400).Chunk(50))
            others.AddRange(await Task.WhenAll(group.Select(async _ =>
            {
                var socket = await Connect(host.Address);
                await Send(socket, Login);
                await ReceiveAnswer(socket, 1);
                return socket;
            })));
        using var owner = await Connect(host.Address);
        await Send(owner, Login.Replace("\"uid\":\"ann\"", $"\"aid\":\"{key}\""));
        await ReceiveAnswer(owner, 1);
        await Send(owner, """{"id":2,"type":"C2S_heartbeat"}""");
        Assert.Null((await ReceiveAnswer(owner, 2))["err"]);
        others.ForEach(static socket => socket.Dispose());
    }

    /// <summary>Simulates a full disk with a limit on the size of files.</summary>
    [Fact]
    public async Task A_full_disk_does_not_end_a_game()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Needs a limit on the size of files");
        var program = Path.ChangeExtension(typeof(LocalServerHost).Assembly.Location, "dll");
        string[] shell = ["-c", "trap '' XFSZ; ulimit -f 400; exec dotnet \"$@\"", "sh", program, "--port", "18266", "--home", home];
        // Without this setting the .NET runtime itself creates a large file.
        var start = new ProcessStartInfo("bash", shell) { RedirectStandardOutput = true, Environment = { ["DOTNET_EnableWriteXorExecute"] = "0" } };
        using var server = Process.Start(start)!;
        try
        {
            using var socket = await Connect((await server.StandardOutput.ReadLineAsync(Stop))!.Split(' ')[^1]);
            await Send(socket, Login);
            await ReceiveAnswer(socket, 1);
            var answers = new List<string?>();
            for (var id = 2; id < 12; id++)
            {
                await Send(socket, $$$"""{"id":{{{id}}},"type":"C2S_preferences","data":{"date":"{{{id}}}{{{new string('x', 30_000 * id)}}}"}}""");
                answers.Add((string?)(await ReceiveAnswer(socket, id))["err"]);
            }
            Assert.Equal([null, "Server error"], answers.Distinct());
            await Send(socket, """{"id":12,"type":"C2S_update_credit","data":{"change":1}}""");
            Assert.Null((await ReceiveAnswer(socket, 12))["err"]);
        }
        finally
        {
            server.Kill();
        }
    }

    [Fact]
    public async Task A_killed_server_has_saved_every_change_that_it_confirmed()
    {
        var program = Path.ChangeExtension(typeof(LocalServerHost).Assembly.Location, "dll");
        string[] options = [program, "--port", "18166", "--home", home];
        using var server = Process.Start(new ProcessStartInfo("dotnet", options) { RedirectStandardOutput = true })!;
        var address = (await server.StandardOutput.ReadLineAsync(Stop))!.Split(' ')[^1];
        var log = server.StandardOutput.ReadToEndAsync(Stop);

        var answered = new int[8];
        var players = Enumerable.Range(0, answered.Length).Select(async player =>
        {
            using var socket = await Connect(address);
            await Send(socket, Login.Replace("ann", "p" + player));
            await ReceiveAnswer(socket, 1);
            try
            {
                for (var change = 1; ; change++)
                {
                    await Send(socket, $$$"""{"id":{{{change + 1}}},"type":"C2S_preferences","data":{"maxScore":{{{change}}}}}""");
                    Assert.Null((await ReceiveAnswer(socket, change + 1))["err"]);
                    Volatile.Write(ref answered[player], change);
                }
            }
            catch (WebSocketException)
            {
            }
        }).ToArray();
        try
        {
            while (answered.Min() < 50 && !players.Any(player => player.IsCompleted))
                await Task.Delay(5, Stop);
        }
        finally
        {
            server.Kill();
        }

        await Task.WhenAll(players);
        await log;

        using var store = new StoreFile(home).Open().Store;
        Assert.All(Enumerable.Range(0, answered.Length), player =>
            Assert.InRange(int.Parse(store.ReadPreference("p" + player, "maxScore")!), answered[player], answered[player] + 1));
    }

    private static async Task<ClientWebSocket> Connect(string address)
    {
        var socket = new ClientWebSocket();
        await socket.ConnectAsync(new Uri(address), Stop);
        return socket;
    }

    private static async Task Send(WebSocket socket, string text) =>
        await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, Stop);

    /// <summary>Reads messages until the answer with this id arrives.</summary>
    private static async Task<JsonNode> ReceiveAnswer(WebSocket socket, long id)
    {
        var buffer = new byte[64 * 1024];
        while (true)
        {
            var length = 0;
            ValueWebSocketReceiveResult part;
            do
            {
                if (length == buffer.Length)
                    Array.Resize(ref buffer, length * 2);
                part = await socket.ReceiveAsync(buffer.AsMemory(length), Stop);
                length += part.Count;
            }
            while (!part.EndOfMessage);
            if (part.MessageType == WebSocketMessageType.Close)
                throw new WebSocketException("closed");
            var message = JsonNode.Parse(buffer.AsSpan(0, length))!;
            if ((long)message["id"]! == id)
                return message;
        }
    }
}
