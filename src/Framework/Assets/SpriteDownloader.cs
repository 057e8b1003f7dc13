namespace Quillmoor;

/// <summary>Downloads images. Simultaneous requests for the same address share one download.</summary>
public sealed class SpriteDownloader : Singleton<SpriteDownloader>
{
    private const long MaxBytes = 4 << 20;

    private readonly Dictionary<string, Texture> cache = [];
    private readonly Dictionary<string, Action<Texture>> waiting = [];

    /// <summary>Downloads an image and calls back with it. If the download fails, there is no callback, and the next request tries again.</summary>
    public void DownloadSprite(string address, Action<Texture> callback, bool keep)
    {
        if (cache.TryGetValue(address, out var known))
            callback(known);
        else if (waiting.TryGetValue(address, out var others))
            waiting[address] = others + callback;
        else if (Network.IsWebAddress(address))
        {
            waiting[address] = callback;
            CoroutineMgr.Instance.StartRoutine(Fetch(address, (picture, fault) => Deliver(address, picture, fault, keep)));
        }
    }

    /// <summary>Downloads an image for one caller and passes on the error if it fails.</summary>
    public static IEnumerator Fetch(string address, Action<Texture?, string> ended, double? timeout = null)
    {
        var result = GameRun.Current.Network.Send(new WebRequest(address) { Timeout = timeout, MaxBytes = MaxBytes });
        yield return result;
        var picture = result.IsOk ? ImageTexture.Decode(address, result.Bytes) : null;
        ended(picture, result.Error.Length > 0 ? result.Error : "No picture at " + address);
    }

    private void Deliver(string address, Texture? picture, string fault, bool keep)
    {
        waiting.Remove(address, out var callback);
        if (picture == null)
        {
            LogUtil.LogWarningFormat("[HttpMgr] DownloadSprite() 图片下载失败: {0}", fault);
            return;
        }
        if (keep)
            cache[address] = picture;
        callback?.Invoke(picture);
    }
}
