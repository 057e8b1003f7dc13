/*
 * Chooses which server address the game connects to, either by racing all of them or by trying
 * them in order of their past scores. A strategy opens sockets through the shared base class,
 * which turns an error or a close into one lost attempt. The first socket that opens is handed to
 * the manager, and scores are written back through it so that later polling prefers good
 * addresses. Stop only sets a flag: attempts under way go on, but a socket that then opens is
 * closed and the manager gets no result.
 */
namespace Quillmoor;

/// <summary>Finds a server address that accepts a connection. Reports its result once.</summary>
public abstract class BaseConnectStrategy(WSNetProxyMgr manager)
{
    protected WSNetProxyMgr Manager { get; } = manager;

    protected bool IsStopped { get; set; }

    public abstract void Start();

    public void Stop() => IsStopped = true;

    protected IndexedWSConnection Open(int index, string url)
    {
        var socket = new IndexedWSConnection(index, url);
        socket.OnOpen += OnSocketOpen;
        socket.OnError += OnSocketError;
        socket.OnClosed += OnSocketClose;
        return socket;
    }

    /// <summary>
    /// Implementations clear the callbacks of the socket first, so that a later close is not
    /// counted as a failed attempt and the next owner can attach its own.
    /// </summary>
    protected abstract void OnSocketOpen(IndexedWSConnection socket);

    /// <summary>Called when a connection attempt has failed.</summary>
    protected virtual void OnSocketLost() { }

    private void OnSocketError(IndexedWSConnection socket, string message)
    {
        WSNetProxyMgr.LogVerbose($"[WSNetProxyMgr]OnError: 连接异常{socket.Url},{message}");
        // Clearing before reporting makes an error that is followed by a close count as one lost
        // attempt.
        socket.ClearCallbacks();
        OnSocketLost();
    }

    private void OnSocketClose(IndexedWSConnection socket, int code, string message)
    {
        WSNetProxyMgr.LogVerbose($"[WSNetProxyMgr]OnClose: 连接关闭{socket.Url},{code},{message}");
        socket.ClearCallbacks();
        OnSocketLost();
    }
}

/// <summary>
/// Opens all addresses at once and uses the first one that connects. When a second one connects, both get their final scores and the other attempts
/// end.
/// </summary>
public sealed class ConcurrentConnect(WSNetProxyMgr manager) : BaseConnectStrategy(manager)
{
    /// <summary>
    /// Attempts that have not opened, each with the key of its score. The winner is removed on
    /// opening, so Confirm does not close the socket that the manager now uses.
    /// </summary>
    private readonly Dictionary<IndexedWSConnection, int> pending = [];
    private int remaining;
    private int successes;
    private int firstKey;
    private string? firstUrl;

    public override void Start()
    {
        // Set to the full count before any socket opens, so an attempt that fails during the loop
        // cannot report total failure while addresses are still untried.
        remaining = Manager.Urls.Length;
        if (remaining == 0)
            Fail();
        for (var i = 0; i < Manager.Urls.Length; i++)
        {
            var url = Manager.Urls[i].Url;
            var socket = Open(i, url);
            // Adds a score of 0 that stands if the attempt fails. It is stored before the socket
            // opens, so that the open callback can find the key.
            pending[socket] = Manager.AddScore(url, 0);
            WSNetProxyMgr.LogVerbose($"[WSNetProxyMgr]并发连接 url:{url} time:{GameRun.Current.Clock.RealTime}");
            socket.Open();
        }
    }

    protected override void OnSocketLost()
    {
        if (--remaining <= 0)
            Fail();
    }

    protected override void OnSocketOpen(IndexedWSConnection socket)
    {
        socket.ClearCallbacks();
        WSNetProxyMgr.LogVerbose("[WSNetProxyMgr]并发 连接成功!" + socket.Url);
        if (!pending.Remove(socket, out var key))
            key = -1;
        if (++successes == 1)
            TakeFirst(socket, key);
        else
            Confirm(socket, key);
    }

    private void TakeFirst(IndexedWSConnection socket, int key)
    {
        (firstKey, firstUrl) = (key, socket.Url);
        WSNetProxyMgr.LogVerbose("[WSNetProxyMgr]第一个连接成功的!" + socket.Url);
        if (IsStopped)
            socket.Close();
        else
            Manager.OnStrategySucceeded(this, socket);
        // The first address gets 3 for now. If a second one connects, Confirm lowers this to 2 and
        // gives the second 1, so 3 remains only for an address that was alone.
        Manager.SetScore(key, socket.Url, 3);
    }

    private void Confirm(IndexedWSConnection socket, int key)
    {
        socket.Close();
        if (key >= 0)
            Manager.SetScore(key, socket.Url, 1);
        if (firstUrl != null)
            Manager.SetScore(firstKey, firstUrl, 2);
        // Close clears the callbacks, so these attempts do not count as lost.
        foreach (var other in pending.Keys)
            other.Close();
        pending.Clear();
    }

    private void Fail()
    {
        LogUtil.Log("[WSNetProxyMgr]全部连接失败!");
        if (!IsStopped && successes == 0)
            Manager.OnStrategyFailed(this);
    }
}

/// <summary>Tries the addresses one after the other, starting with the highest weight.</summary>
public sealed class PollingConnect(WSNetProxyMgr manager) : BaseConnectStrategy(manager)
{
    private bool isConnected;

    public override void Start()
    {
        foreach (var url in Manager.Urls)
        {
            // An address without stored scores keeps the weight it already has.
            if (Manager.Datas!.TryGetValue(url.Url, out var data))
                url.Weight = data.GetWeight();
        }
        SortByWeight(Manager.Urls);
        // Passes a copy of the sorted addresses, so the running routine does not depend on later
        // changes to Manager.Urls.
        CoroutineMgr.Instance.StartRoutine(TryAddresses([.. Manager.Urls.Select(static url => url.Url)]));
    }

    protected override void OnSocketOpen(IndexedWSConnection socket)
    {
        socket.ClearCallbacks();
        if (isConnected)
        {
            socket.Close();
            return;
        }
        // Index is the position in the sorted order. Position 0 gets no score, position 1 gets 2
        // and position 2 gets 5, so an address that won from further back gains more weight for
        // the next sort.
        if (socket.Index != 0)
            Manager.SetScore(-1, socket.Url, 3 * socket.Index - 1);
        isConnected = true;
        if (IsStopped)
            socket.Close();
        else
            Manager.OnStrategySucceeded(this, socket);
        // Must come after the check above, or the winning socket would be closed instead of handed
        // over.
        IsStopped = true;
    }

    private IEnumerator TryAddresses(string[] order)
    {
        var opened = new List<IndexedWSConnection>();
        for (var i = 0; i < order.Length && !IsStopped && !isConnected; i++)
        {
            var socket = Open(i, order[i]);
            opened.Add(socket);
            socket.Open();
            // Earlier attempts stay open during the wait, so a slow address can still win after
            // the next one has started. With three addresses, attempts start about 0, 2 and 4
            // seconds in.
            yield return new WaitSeconds(2, unscaled: true);
        }
        // After the last address, waits until no attempt is still connecting. Failures are seen
        // here through the socket state, which is why this class does not override OnSocketLost.
        while (!isConnected && opened.Exists(static socket => socket.GetState() == SocketState.Connecting))
            yield return new WaitSeconds(1, unscaled: true);
        if (isConnected)
            yield break;
        LogUtil.Log("[WSNetProxyMgr]轮询连接错误: 全部连接失败!");
        if (!IsStopped)
            Manager.OnStrategyFailed(this);
    }

    /// <summary>Sorts the addresses by weight, highest first. Uses selection sort, because the stored scores rely on its order of equal weights.</summary>
    private static void SortByWeight(ProxyUrl[] urls)
    {
        for (var i = 0; i < urls.Length; i++)
        {
            var best = i;
            for (var j = i + 1; j < urls.Length; j++)
            {
                // The strict comparison keeps the first of equal weights as best, but the swap can
                // still reorder them: A=2, B=2, C=3 becomes C, B, A.
                if (urls[j].Weight > urls[best].Weight)
                    best = j;
            }
            (urls[i], urls[best]) = (urls[best], urls[i]);
        }
    }
}
