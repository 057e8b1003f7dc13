using System.Text;

namespace Quillmoor;

/// <summary>Sends web requests and downloads images.</summary>
public sealed class HttpMgr : BaseMonoMgr<HttpMgr>
{
    private const double ImageTimeout = 5;
    private readonly Dictionary<string, Texture> textureCache = [];

    /// <summary>
    /// Sends a GET request, or a POST request with the data in one unnamed form field. The callback receives the answer, and true if the request has
    /// failed.
    /// </summary>
    public void Send(string url, Action<bool, WebResult>? callback, int timeout, bool isPost = false, IReadOnlyDictionary<string, object>? postData = null)
    {
        if (callback == null)
            return;
        var body = postData == null ? "" : JsonUtil.ToJson(postData);
        StartRoutine(SendRequest(new WebRequest(url) { Form = isPost ? [new("", body)] : null, Timeout = timeout }, callback));
    }

    /// <summary>Downloads an image. The callback receives null if the download fails or the address is not a web address.</summary>
    public void DownTexture(string url, Action<Texture?> callback, bool isCached = true)
    {
        if (textureCache.TryGetValue(url, out var known))
            callback(known);
        else if (Network.IsWebAddress(url))
            StartRoutine(SpriteDownloader.Fetch(url, (texture, fault) =>
            {
                if (texture == null)
                    LogUtil.LogError("[HttpMgr]" + fault);
                else if (isCached)
                    textureCache.TryAdd(url, texture);
                callback(texture);
            }, ImageTimeout));
        else
            callback(null);
    }

    private IEnumerator SendRequest(WebRequest request, Action<bool, WebResult> callback)
    {
        var result = Run.Network.Send(request);
        yield return result;
        var text = Encoding.UTF8.GetString(result.Bytes);
        var hasFailed = !result.IsOk || result.Status != 200;
        if (hasFailed)
            LogUtil.LogError($"[HttpMgr]{request.Address} Error: {result.Error} Code: {result.Status} Text: {text}");
        else if (hasFailed = text == "error")
            LogUtil.LogError("[HttpMgr]请求失败");
        callback(hasFailed, result);
    }
}
