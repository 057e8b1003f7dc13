using System.Text;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class HttpTests : IDisposable
{
    private readonly ScriptedNetwork network = new();
    private readonly HeadlessHost host;

    public HttpTests() => host = TestGame.CreateRun(network: network);

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(200, "fine", null)]
    [InlineData(200, "error", "[HttpMgr]请求失败")]
    [InlineData(404, "gone", "[HttpMgr]http://x Error:  Code: 404 Text: gone")]
    [InlineData(201, "", "[HttpMgr]http://x Error:  Code: 201 Text: ")]
    [InlineData(0, "", "[HttpMgr]http://x Error: cable Code: 0 Text: ")]
    public void The_callback_of_a_request_receives_whether_it_failed(int status, string text, string? fault)
    {
        var heard = new List<string>();
        HttpMgr.Instance.Send("http://x", (hasFailed, result) => heard.Add($"{hasFailed} {Encoding.UTF8.GetString(result.Bytes)}"), timeout: 5);
        Answer(status, Encoding.UTF8.GetBytes(text));
        Assert.Equal([$"{fault != null} {text}"], heard);
        Assert.Equal(fault == null ? [] : [fault], host.Errors());
    }

    [Fact]
    public void Data_is_posted_as_one_field_without_a_name()
    {
        HttpMgr.Instance.Send("http://x", null, timeout: 5);
        HttpMgr.Instance.Send("http://x", static (_, _) => { }, 5, isPost: true);
        HttpMgr.Instance.Send("http://x", static (_, _) => { }, 5, isPost: true, new Dictionary<string, object> { ["a"] = 1 });
        host.Advance(0.1);
        Assert.Equal(["=", """={"a":1}"""], network.Requests.Select(static sent => string.Join('&', sent.Request.Form!.Select(static field => field.Key + "=" + field.Value))));
    }

    [Fact]
    public void A_picture_is_downloaded_once_and_only_from_the_web()
    {
        var got = new List<Texture?>();
        using var picture = host.Picture();
        HttpMgr.Instance.DownTexture("http://x/a.png", got.Add);
        Answer(200, picture.Encode().ToArray());
        HttpMgr.Instance.DownTexture("http://x/a.png", got.Add);
        HttpMgr.Instance.DownTexture("file:///etc/passwd", got.Add);
        HttpMgr.Instance.DownTexture("http://x/b.png", got.Add);
        Answer(200, [1, 2, 3]);
        Assert.NotNull(got[0]);
        Assert.Equal([got[0], got[0], null, null], got);
        Assert.Equal(["http://x/a.png", "http://x/b.png"], network.Requests.Select(static sent => sent.Request.Address));
    }

    /// <summary>Ends the latest request.</summary>
    private void Answer(int status, byte[] bytes)
    {
        host.Advance(0.1);
        var result = network.Requests[^1].Result;
        (result.Status, result.Bytes, result.IsNetworkError, result.Error) = (status, bytes, status == 0, status == 0 ? "cable" : "");
        result.IsDone = true;
        host.Advance(0.1);
    }
}
