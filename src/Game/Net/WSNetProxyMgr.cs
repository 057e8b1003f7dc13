namespace Quillmoor;

/// <summary>Selects one of the server's addresses and scores how well each one works.</summary>
public sealed class WSNetProxyMgr : BaseMgr<WSNetProxyMgr>
{
    private const string WeightKey = "WSNetProxyMgr_UrlsWeight";
    private const double RaceInterval = 300;

    private bool isDropped;
    private bool isFirstTime = true;
    private double lastRaceTime = -RaceInterval;
    private BaseConnectStrategy? strategy;
    private Action<IndexedWSConnection?>? callback;
    private IndexedWSConnection? current;

    internal ProxyUrl[] Urls { get; private set; } = [];

    internal Dictionary<string, ConnectionData>? Datas { get; private set; }

    private static double Now => GameRun.Current.Clock.RealTime;

    /// <summary>
    /// Connects to the best address. The callback receives the socket, or null if no address answers. Later calls use the addresses and the
    /// callback of the first one.
    /// </summary>
    public void Connect(IReadOnlyList<string> urls, Action<IndexedWSConnection?> onResult)
    {
        if (Urls.Length == 0)
            Urls = [.. urls.Select(static url => new ProxyUrl(url))];
        callback ??= onResult;
        Start();
    }

    /// <summary>Changes the addresses. An open connection is closed, because the player has to log in over the new one. The game reconnects automatically.</summary>
    public void Connect(ProxyUrl[] urls, bool resetWeights)
    {
        Urls = urls;
        if (resetWeights)
        {
            PrefsUtil.DeleteKey(WeightKey);
            Datas = [];
        }
        if (current == null)
            Start();
        else
            WSNetMgr.Instance.Close();
    }

    public void Stop()
    {
        strategy?.Stop();
        strategy = null;
    }

    public void LogWeights()
    {
        if (Datas == null)
        {
            LogUtil.Log("[WSNetProxyMgr]datas is null!");
            return;
        }
        foreach (var (url, data) in Datas)
        {
            LogUtil.LogFormat("[WSNetProxyMgr]Url:{0} StartIdx:{1} Count:{2}", url, data.idx, data.sort!.Count);
            LogUtil.Log("[WSNetProxyMgr]SortValue:" + string.Concat(data.sort.Select(static score => " " + score)));
        }
    }

    /// <summary>Appends a score without saving it and returns its key.</summary>
    internal int AddScore(string url, int score)
    {
        if (!Datas!.TryGetValue(url, out var data))
            Datas[url] = data = new ConnectionData { url = url };
        return data.Add(score);
    }

    /// <summary>Changes the score of a key, or appends one if the key is negative. Saves the table.</summary>
    internal void SetScore(int key, string url, int score)
    {
        if (!Datas!.TryGetValue(url, out var data))
            return;
        if (key < 0)
        {
            LogUtil.Log($"[WSNetProxyMgr]新增分值:{url},{score}");
            data.Add(score);
        }
        else
        {
            var position = key - data.idx - 1;
            if (position < 0 || position >= data.sort!.Count)
            {
                LogUtil.Log("[WSNetProxyMgr]设置分值竟然不在范围内 idx:" + position);
            }
            else if (data.sort[position] == score)
            {
                return;
            }
            else
            {
                data.sort[position] = score;
                LogUtil.Log($"[WSNetProxyMgr]设置分值,url:{url},weight:{score},{data.sort[position]}idx:{position},count:{data.sort.Count}");
            }
        }
        LogUtil.Log("[WSNetProxyMgr]保存:" + JsonUtil.ToJson(Datas));
        PrefsUtil.WriteObject(WeightKey, Datas);
    }

    internal void OnStrategySucceeded(BaseConnectStrategy from, IndexedWSConnection socket)
    {
        if (from != strategy)
            return;
        isDropped = false;
        current = socket;
        socket.OnDone += OnCurrentClosedNormally;
        socket.OnClosed += OnCurrentClosed;
        LogVerbose("[WSNetProxyMgr]触发连接成功的事件! " + socket.Url);
        callback?.Invoke(socket);
    }

    internal void OnStrategyFailed(BaseConnectStrategy from)
    {
        if (from != strategy)
            return;
        LogUtil.Log("[WSNetProxyMgr]触发连接失败的事件!");
        callback?.Invoke(null);
    }

    internal static void LogVerbose(string text)
    {
        if (WSNetMgr.IsVerboseLog)
            LogUtil.Log(text);
    }

    /// <summary>Lowers the score of the address after a lost connection.</summary>
    private void OnCurrentClosed(IndexedWSConnection socket, int code, string message)
    {
        LogUtil.LogFormat("[WSNetProxyMgr]连接被关闭:{0} closeCode:{1} message:{2}", socket == current, code, message);
        if (socket != current)
            return;
        isDropped = true;
        LogUtil.Log($"[WSNetProxyMgr]掉线降权重!{socket.Url},{message}");
        SetScore(-1, socket.Url, -3);
    }

    private void OnCurrentClosedNormally(IndexedWSConnection socket)
    {
        LogUtil.Log("[WSNetProxyMgr]连接正常关闭:" + (socket == current));
        if (socket == current)
            current = null;
    }

    private void Start()
    {
        current = null;
        Stop();
        Datas ??= LoadWeights();
        var isRace = isFirstTime || (isDropped && Now - lastRaceTime > RaceInterval);
        if (isRace)
            lastRaceTime = Now;
        isFirstTime = false;
        strategy = isRace ? new ConcurrentConnect(this) : new PollingConnect(this);
        strategy.Start();
    }

    private static Dictionary<string, ConnectionData> LoadWeights()
    {
        try
        {
            var text = PrefsUtil.ReadString(WeightKey);
            var stored = text.Length == 0 ? [] : JsonUtil.FromJson<Dictionary<string, ConnectionData?>>(text) ?? [];
            return stored.Where(static entry => entry.Value is { sort: not null, url.Length: > 0 }).ToDictionary(static entry => entry.Key, static entry => entry.Value!);
        }
        catch (Exception e)
        {
            LogUtil.LogError("[WSNetProxyMgr]加载连接数据出错:" + e.Message);
            return [];
        }
    }
}
