using System.Net.Sockets;
using System.Text;

namespace Quillmoor.Tests;

public sealed class FileTests
{
    private readonly string folder = TemporaryFolder.Create();

    [Fact]
    public void A_download_is_saved_and_an_error_response_is_not()
    {
        using var host = TestHost.Create();
        using var server = new TcpListener(System.Net.IPAddress.Loopback, 0);
        server.Start();
        foreach (var (status, body) in new[] { ("200 OK", "abc"), ("404 Not Found", "") })
        {
            var path = Path.Combine(folder, "body");
            var handler = new FileDownloadHandler(path);
            var result = host.Run.Network.Send(new WebRequest($"http://{server.LocalEndpoint}/") { Handler = handler });
            using (var client = server.AcceptTcpClient())
            {
                client.GetStream().ReadExactly(new byte[4]);
                client.GetStream().Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: 3\r\nConnection: close\r\n\r\nabc"));
                Assert.True(SpinWait.SpinUntil(() =>
                {
                    host.Advance(0.01);
                    return result.IsDone;
                }, 60_000));
            }
            Assert.Equal((body, body.Length / 3f), (File.ReadAllText(path), handler.GetDownloadProgress()));
        }
    }
}
