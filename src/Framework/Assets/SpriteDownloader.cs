namespace Quillmoor;

/// <summary>Gets pictures from web addresses. Whoever asks for the same one meanwhile waits for the same download.</summary>
public sealed class SpriteDownloader : Singleton<SpriteDownloader>
{
    private const long MaxBytes = 4 << 20;

    private readonly Dictionary<string, Texture> cache = [];
    private readonly Dictionary<string, Action<Texture>> waiting = [];

    /// <summary>Calls back with the picture. Without one nobody is called, and the next request tries again.</summary>
    public void DownloadSprite(string address, Action<Texture> callback, bool keep)
    {
        if (cache.TryGetValue(address, out var known))
            callback(known);
        else if (waiting.TryGetValue(address, out var others))
            waiting[address] = others + callback;
        else if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https")
        {
            waiting[address] = callback;
            CoroutineMgr.Instance.StartRoutine(Download(address, keep));
        }
    }

    private IEnumerator Download(string address, bool keep)
    {
        var result = GameRun.Current.Network.Send(new WebRequest(address) { MaxBytes = MaxBytes });
        yield return result;
        waiting.Remove(address, out var callback);
        if (!result.IsOk || ImageTexture.Decode(address, result.Bytes) is not { } picture)
        {
            LogUtil.LogWarningFormat("[HttpMgr] DownloadSprite() 图片下载失败: {0}", result.Error);
            yield break;
        }
        if (keep)
            cache[address] = picture;
        callback?.Invoke(picture);
    }
}
