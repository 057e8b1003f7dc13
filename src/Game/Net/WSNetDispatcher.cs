namespace Quillmoor;

/// <summary>Delivers the server's answers and pushes by message name, a few a frame.</summary>
public sealed class WSNetDispatcher : SingletonMono<WSNetDispatcher>
{
    private readonly Queue<BaseS2CJsonProto> waiting = new();
    private readonly ListenerTable<string, BaseS2CJsonProto> priority = new();
    private readonly ListenerTable<string, BaseS2CJsonProto> normal = new();
    private readonly ListenerTable<string, BaseS2CJsonProto> once = new();
    private int batchSize = 10;
    private IReadOnlyCollection<string> quietNames = [];

    protected override string GroupName => FrameRoots.Dispatcher;

    public void Init(int size, IReadOnlyCollection<string> quiet) => (batchSize, quietNames) = (size, quiet);

    public void AddPriorityListener(string name, Action<BaseS2CJsonProto> listener) => priority.Add(name, listener);

    public void RemovePriorityListener(string name, Action<BaseS2CJsonProto> listener) => priority.Remove(name, listener);

    public void AddListener(string name, Action<BaseS2CJsonProto> listener) => normal.Add(name, listener);

    public void RemoveListener(string name, Action<BaseS2CJsonProto> listener) => normal.Remove(name, listener);

    public void AddOnceListener(string name, Action<BaseS2CJsonProto> listener) => once.Add(name, listener);

    public void RemoveOnceListener(string name, Action<BaseS2CJsonProto> listener) => once.Remove(name, listener);

    public void Dispatch(BaseS2CJsonProto response) => waiting.Enqueue(response);

    public void ClearProtoMsg()
    {
        waiting.Clear();
        LogUtil.Log("[WSNetDispatcher]ClearProtoMsg");
    }

    public void Clear()
    {
        waiting.Clear();
        priority.Clear();
        normal.Clear();
        once.Clear();
    }

    protected override void OnUpdate()
    {
        for (var left = batchSize; left > 0 && waiting.TryDequeue(out var response); left--)
        {
            try
            {
                Deliver(response);
            }
            catch (Exception e)
            {
                LogUtil.LogError("[WSNetDispatcher]AutoDispatch Exception: " + e);
            }
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }

    private void Deliver(BaseS2CJsonProto response)
    {
        var name = response.type ?? "";
        if (WSNetMgr.IsVerboseLog)
            Log(response, name);
        const string failure = "[WSNetDispatcher]InvokeMethods Exception: ";
        priority.Call(name, response, failure);
        normal.Call(name, response, failure);
        once.Call(name, response, failure);
        once.Drop(name);
    }

    private void Log(BaseS2CJsonProto response, string name)
    {
        if (!string.IsNullOrEmpty(response.err))
            LogUtil.LogErrorFormat("{0}\n{1}", $"[WSNetDispatcher]Response: {name} Error: {response.err}", response.GetRawJson());
        else if (!quietNames.Contains(name))
            LogUtil.LogFormat("{0}\n{1}", "[WSNetDispatcher]Response: " + name, response.GetRawJson());
    }
}
