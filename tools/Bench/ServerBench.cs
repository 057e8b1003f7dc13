/*
 * Starts a local server, puts load on it with 200 WebSocket clients and prints the login rate and
 * two upload times. Run blocks on Measure, which connects and warms up the players, then times
 * logins by all players at once, then their uploads. A Player owns its socket, its receive buffer
 * and its request counter. It awaits the answer to one request before it sends the next, so the
 * load in parallel comes only from the number of players.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using Quillmoor.Engine;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;

namespace Quillmoor.Bench;

/// <summary>Measures the server with many clients: logins per second, and the response time of uploads.</summary>
internal static class ServerBench
{
    private const int Players = 200;
    /// <summary>
    /// The first login has no conf_hash to send, and later ones send the hash from the first
    /// answer. Two rounds keep that first kind out of the measurement.
    /// </summary>
    private const int WarmUpLogins = 2;
    private const int Logins = 10;
    private const int Uploads = 20;
    /// <summary>
    /// Counted from the start of one upload to the start of the next. 200 players make at most
    /// about 400 uploads per second, for about 10 seconds.
    /// </summary>
    private static readonly TimeSpan UploadInterval = TimeSpan.FromSeconds(0.5);

    public static void Run()
    {
        using var host = LocalServerHost.Start(TemporaryFolder.Create(), 28066);
        Measure(host.Address).GetAwaiter().GetResult();
    }

    private static async Task Measure(string address)
    {
        // The clients log in one by one, because the server limits connections that have not logged in.
        var players = new Player[Players];
        for (var i = 0; i < Players; i++)
        {
            players[i] = await Player.Connect(address, i);
            await players[i].Login(WarmUpLogins);
        }
        // The clock starts after the warm-up, so that connecting does not count.
        var start = Stopwatch.GetTimestamp();
        await Task.WhenAll(players.Select(player => player.Login(Logins)));
        Figure.Print("server.logins", Players * Logins / Stopwatch.GetElapsedTime(start).TotalSeconds, "/s");

        // Sorted ascending, because the percentiles are read by index. 200 players with 20 uploads
        // give 4000 times: p50 is at index 2000 and p99 at index 3960.
        var times = (await Task.WhenAll(players.Select(player => player.Upload()))).SelectMany(time => time).Order().ToArray();
        Figure.Print("server.upload.p50", times[times.Length / 2], "ms");
        Figure.Print("server.upload.p99", times[times.Length * 99 / 100], "ms");
        foreach (var player in players)
            player.Dispose();
    }

    private sealed class Player(ClientWebSocket socket, int number) : IDisposable
    {
        /// <summary>
        /// Reused for each answer and enlarged when needed. The memory that Ask returns is a view
        /// of it, valid only until the next Ask.
        /// </summary>
        private byte[] buffer = new byte[64 * 1024];
        private string? confHash;
        private int id;

        public static async Task<Player> Connect(string address, int number)
        {
            var socket = new ClientWebSocket();
            await socket.ConnectAsync(new Uri(address), CancellationToken.None);
            return new Player(socket, number);
        }

        public async Task Login(int times)
        {
            for (var i = 0; i < times; i++)
            {
                var answer = await Ask(new C2S_reg_login
                {
                    data = new() { conf_hash = confHash, crypt_info = new() { uid = "bench" + number }, extra_fields = ["invite"] },
                });
                confHash ??= JsonUtil.FromJson<S2C_reg_login>(answer.Span)!.data!.conf_hash;
            }
        }

        /// <summary>Uploads changes as a game does during play. Returns the response times in milliseconds.</summary>
        public async Task<double[]> Upload()
        {
            var times = new double[Uploads];
            // Spreads the players over one interval, so that they do not upload in step: player 50
            // waits 125 ms.
            await Task.Delay(UploadInterval * number / Players);
            for (var i = 0; i < Uploads; i++)
            {
                var start = Stopwatch.GetTimestamp();
                await Ask(new C2S_preferences
                {
                    data = new()
                    {
                        ["data_ver"] = i,
                        ["curScore"] = i * 100,
                        ["diamond"] = i * 1.5f,
                        ["daily"] = new Dictionary<string, int> { ["Watch_N_videos"] = i, ["Have_N_share"] = 1 },
                        ["exchangeRecord_Common"] = Enumerable.Repeat(new RecordData_Common { amount = 20 }, 10).ToList(),
                    },
                });
                var time = Stopwatch.GetElapsedTime(start);
                times[i] = time.TotalMilliseconds;
                // An answer after 30 ms leaves a wait of 470 ms. After a slower answer than the
                // interval, the next upload follows at once.
                if (time < UploadInterval)
                    await Task.Delay(UploadInterval - time);
            }
            return times;
        }

        public void Dispose() => socket.Dispose();

        private async Task<ReadOnlyMemory<byte>> Ask(BaseC2SJsonProto request)
        {
            request.id = ++id;
            var frame = JsonEncryptUtil.EncodeCipherFrame(request);
            await socket.SendAsync(frame, WebSocketMessageType.Binary, endOfMessage: true, CancellationToken.None);
            // The comma belongs to the prefix, so that id 7 does not match an answer to id 70. The
            // id must be the first property, written without spaces.
            var answer = Encoding.UTF8.GetBytes($"{{\"id\":{id},");
            while (true)
            {
                var length = 0;
                ValueWebSocketReceiveResult part;
                do
                {
                    // A full buffer would leave no room for the next part. Resizing keeps the
                    // bytes received so far.
                    if (length == buffer.Length)
                        Array.Resize(ref buffer, length * 2);
                    part = await socket.ReceiveAsync(buffer.AsMemory(length), CancellationToken.None);
                    length += part.Count;
                }
                while (!part.EndOfMessage);
                // Messages that do not answer this request are dropped, and the next one
                // overwrites them.
                if (buffer.AsSpan(0, length).StartsWith(answer))
                    return buffer.AsMemory(0, length);
            }
        }
    }
}
