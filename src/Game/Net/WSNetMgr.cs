using System.Text;

namespace Quillmoor;

/// <summary>The connection to the game server. It connects, sends requests, matches answers and reports each change of its state.</summary>
public sealed partial class WSNetMgr : BaseMgr<WSNetMgr>
{
    private readonly Dictionary<string, Type> responseTypes = [];
    private readonly HashSet<string> quietResponses = [];
    private string[]? urls;
    private bool wssMode;
    private IndexedWSConnection? socket;
    private Action? onConnected;

    /// <summary>True if all messages are logged.</summary>
    public static bool IsVerboseLog => Channel.Current.IsDebug();

    /// <summary>True if all addresses use TLS. Requests are then sent as plain text, otherwise encrypted.</summary>
    public bool IsWssMode => urls != null ? wssMode : AppIdentity.Instance.ServerAddresses.All(IsWssUrl);

    public bool IsConnected { get; private set; }

    public bool IsConnecting { get; private set; }

    /// <summary>True after the first call of <see cref="Connect"/>.</summary>
    public bool IsConnectRequested { get; private set; }

    /// <summary>True while requests can be sent: connected, logged in, and the network is available.</summary>
    public bool IsOnline => IsConnected && NetConfig.IsNetworkAvailable && NetState.Instance.IsLoggedIn;

    public string CurrentUrl { get; private set; } = "";

    public NetStatus NetStatus { get; private set; }

    public static bool IsWssUrl(string url) => url.Contains("wss://", StringComparison.Ordinal);

    public override void Init()
    {
        base.Init();
        ChannelDispatcher.Instance.AddPriorityListener(ChannelRawMsg.NetworkDisconnected, OnNetworkDisconnected);
        idBase = TimeMgr.Instance.GetLocalTimestamp();
        WSNetDispatcher.Instance.Init(10, quietResponses);
        WSNetDispatcher.Instance.HasRoom += () => socket?.StartReceive();
    }

    public override void Dispose()
    {
        ChannelDispatcher.Existing?.RemovePriorityListener(ChannelRawMsg.NetworkDisconnected, OnNetworkDisconnected);
        // The requests are dropped without being cancelled, because the code that awaits them uses models that are already disposed.
        pendingRpcs.Clear();
        socket?.ClearCallbacks();
        socket?.Close();
        socket = null;
        WSNetDispatcher.Existing?.Clear();
        base.Dispose();
    }

    public void SetNetStatus(NetStatus status)
    {
        NetStatus = status;
        AppDispatcher.Instance.Dispatch(AppMsg.NetStateChanged, status);
    }

    public void RegisterResponseType(string name, Type type) => responseTypes.TryAdd(name, type);

    public void AddQuietResponse(string name) => quietResponses.Add(name);

    /// <summary>Starts to connect. Returns false if an attempt is already running or there is no network.</summary>
    public bool Connect(Action? connected)
    {
        IsConnectRequested = true;
        var isAvailable = NetConfig.IsNetworkAvailable;
        if (IsVerboseLog)
            LogUtil.LogFormat("[WSNetMgr]ConnectBefore IsNetAvailable:{0} isConnecting:{1} isConnected:{2}", isAvailable, IsConnecting, IsConnected);
        if (!isAvailable)
        {
            SetNetStatus(NetStatus.NoNetwork);
            return false;
        }
        if (IsConnecting)
            return false;
        if (IsConnected || socket != null)
            Close();
        SetNetStatus(NetStatus.None);
        onConnected = connected;
        StartProxyConnection();
        return true;
    }

    public void Close()
    {
        LogUtil.Log("[WSNetMgr]Close");
        var wasConnected = IsConnected;
        SetNetStatus(NetStatus.Closed);
        IsConnecting = IsConnected = false;
        NetState.Instance.IsLoggedIn = false;
        if (socket is { } old)
        {
            socket = null;
            old.ClearCallbacks();
            old.Finish();
        }
        WSNetProxyMgr.Instance.Stop();
        CancelRpcs();
        if (wasConnected)
            AppDispatcher.Instance.Dispatch(AppMsg.NetClosed);
    }

    /// <summary>Reads a message of the server and queues it for its listeners. An unreadable message is logged and dropped.</summary>
    public void ReceiveProtoMsg(string text)
    {
        if (string.IsNullOrWhiteSpace(text))
        {
            if (IsVerboseLog)
                LogUtil.LogError("[WSNetMgr]ReceiveProtoMsg: {0} Exception: Json is null or whiteSpace");
            return;
        }
        long id = 0;
        var name = "";
        try
        {
            var envelope = JsonUtil.FromJson<BaseS2CJsonProto>(text);
            (id, name) = (envelope?.id ?? 0, envelope?.type ?? "");
            if (!responseTypes.TryGetValue(name, out var type))
            {
                LoseRpc(id);
                if (IsVerboseLog)
                    LogUtil.LogWarningFormat("[WSNetMgr]ReceiveProtoMsg: {0} No Registered Message, Json:\n{1}", name, text);
                return;
            }
            var response = (BaseS2CJsonProto)JsonUtil.FromJson(text, type)!;
            response.SetRawJson(text);
            if (id != 0)
                NoteRpcResponse(response);
            WSNetDispatcher.Existing?.Dispatch(response);
            if (id != 0)
                CompleteRpc(id, response);
        }
        catch (Exception e)
        {
            LoseRpc(id);
            // The game cannot start without the player's record. Any other lost message does less harm.
            if (name == nameof(S2C_reg_login) && !NetState.Instance.IsMainSceneShown)
            {
                SetNetStatus(NetStatus.PreferencesParseError);
                AppDispatcher.Instance.Dispatch(AppMsg.PreferencesParseError);
            }
            if (IsVerboseLog)
                LogUtil.LogErrorFormat("[WSNetMgr]ReceiveProtoMsg: {0} {1} Exception: {2} Json:\n{3}", id, name, e, text);
            else
                LogUtil.LogErrorFormat("[WSNetMgr]ReceiveProtoMsg: {0} {1} was dropped", id, name);
        }
    }

    /// <summary>Delivers an answer that the game has created itself.</summary>
    public void DispatchLocal(BaseS2CJsonProto response)
    {
        if (string.IsNullOrEmpty(response.GetRawJson()))
            response.SetRawJson(JsonUtil.ToJson(response, response.GetType()));
        WSNetDispatcher.Instance.Dispatch(response);
    }

    private void StartProxyConnection()
    {
        if (urls == null)
        {
            wssMode = IsWssMode;
            var identity = AppIdentity.Instance;
            var path = Channel.Current.IsDebug() ? identity.TestPath : identity.ReleasePath;
            urls = [.. identity.ServerAddresses.Select(address => address + path)];
            CurrentUrl = urls.FirstOrDefault() ?? "";
        }
        SetNetStatus(NetStatus.Connecting);
        socket = null;
        IsConnecting = true;
        IsConnected = false;
        LogUtil.Log("[WSNetMgr]Start ProxyConnection");
        WSNetProxyMgr.Instance.Connect(urls, OnProxyConnection);
        AppDispatcher.Instance.Dispatch(AppMsg.NetConnecting);
    }

    private void OnProxyConnection(IndexedWSConnection? connection)
    {
        if (connection == null)
        {
            SetNetStatus(NetStatus.Exception);
            IsConnecting = IsConnected = false;
            LogUtil.Log("[WSNetMgr]ProxyConnection Fail");
            AppDispatcher.Instance.Dispatch(AppMsg.NetUnreachable);
            return;
        }
        SetNetStatus(NetStatus.Connected);
        IsConnecting = false;
        IsConnected = true;
        CurrentUrl = connection.Url;
        socket = connection;
        connection.OnClosed += OnWebSocketClose;
        connection.OnError += OnWebSocketError;
        if (IsVerboseLog)
        {
            LogUtil.Log("[WSNetMgr]ProxyConnection Complete: " + connection.Url);
            WSNetProxyMgr.Instance.LogWeights();
        }
        CancelRpcs();
        connection.OnBytes += (_, bytes) => OnBytes(bytes);
        connection.OnText += (_, text) => ReceiveProtoMsg(text);
        connection.OnBytes += PauseWhenFull;
        connection.OnText += PauseWhenFull;
        connection.StartReceive();
        OnWebSocketOpen();
    }

    /// <summary>Stops reading from the server while too many messages are waiting.</summary>
    private static void PauseWhenFull(IndexedWSConnection connection, object message)
    {
        if (WSNetDispatcher.Existing is { IsFull: true })
            connection.StopReceive();
    }

    private void OnWebSocketOpen()
    {
        LogUtil.Log("[WSNetMgr]OnWebSocketOpen");
        SetNetStatus(NetStatus.Connected);
        var connected = onConnected;
        onConnected = null;
        connected?.Invoke();
        AppDispatcher.Instance.Dispatch(AppMsg.NetConnected);
    }

    private void OnWebSocketClose(IndexedWSConnection connection, int code, string message)
    {
        if (connection == socket)
        {
            LogUtil.LogFormat("[WSNetMgr]OnWebSocketClose code:{0} message:{1}", code, message);
            Close();
            return;
        }
        LogUtil.LogFormat("[WSNetMgr]LastWebSocket OnWebSocketClose warning:Received the last socket close! code:{0}  message:{1}", code, message);
        connection.Close();
    }

    private void OnWebSocketError(IndexedWSConnection connection, string message)
    {
        var ending = message.Length == 0 ? "" : "\n" + message;
        if (connection != socket)
        {
            LogUtil.Log("[WSNetMgr]LastWebSocket OnWebSocketError" + ending);
            connection.Close();
            return;
        }
        LogUtil.LogError("[WSNetMgr]OnWebSocketError" + ending);
        Close();
        SetNetStatus(NetStatus.Exception);
        AppDispatcher.Instance.Dispatch(AppMsg.NetError);
    }

    private void OnNetworkDisconnected()
    {
        if (IsConnectRequested)
            Close();
    }

    private void OnBytes(byte[] frame)
    {
        if (JsonEncryptUtil.TryDecode(frame, out var json, out var reason, AppIdentity.Instance.CipherKeys))
            ReceiveProtoMsg(Encoding.UTF8.GetString(json.Span));
        else
            LogUtil.LogError("[WSNetMgr]A frame was dropped: " + reason);
    }
}
