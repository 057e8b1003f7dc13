using System.Runtime.CompilerServices;
using System.Text;

namespace Quillmoor;

/// <summary>Sends requests and matches their answers.</summary>
public sealed partial class WSNetMgr
{
    private readonly Dictionary<string, Type> requestTypes = [];
    private readonly HashSet<string> quietRequests = [];
    private readonly List<BaseS2CJsonProto> rpcResponses = [];
    private readonly SortedDictionary<long, TaskCompletionSource<BaseS2CJsonProto>> pendingRpcs = [];
    private long idBase;
    private long idCounter;

    public long PeekNextRequestId => idBase + idCounter + 1;

    public void RegisterRequestType(string name, Type type) => requestTypes.TryAdd(name, type);

    public void AddQuietRequest(string name) => quietRequests.Add(name);

    /// <summary>Returns the answers received so far to one numbered request.</summary>
    public IReadOnlyList<BaseS2CJsonProto>? GetRpcResponses(long id) => rpcResponses.Count > 0 && rpcResponses[0].id == id ? rpcResponses : null;

    /// <summary>Sends a request that needs no login.</summary>
    public bool ImmediateSend(BaseC2SJsonProto request) =>
        Send(request, "ImmediateSend", IsConnected && NetConfig.IsNetworkAvailable,
            () => $"| Param: webSocket != null:{socket != null} isConnected:{IsConnected} NetConst.IsNetAvailable:{NetConfig.IsNetworkAvailable}");

    /// <summary>Sends a request that needs a login. Returns false if it was not sent.</summary>
    public bool Send(BaseC2SJsonProto request) => Send(request, "Send", IsOnline, static () => "");

    /// <summary>Prevents a payment from being sent directly. It could get lost with the connection, or be charged twice after a retry.</summary>
    [OverloadResolutionPriority(1), Obsolete("A request that pays or takes something goes through Payments.Order.", error: true)]
    public bool Send(IBookedOnce request) => throw new NotSupportedException();

    /// <summary>
    /// Sends a numbered request and returns its answer. The task is cancelled if the answer cannot arrive any more. Used by
    /// <see cref="Payments"/> and <see cref="AwaitedRequest"/>.
    /// </summary>
    public Task<BaseS2CJsonProto> SendRpcTask(BaseC2SJsonProto request)
    {
        var answer = new TaskCompletionSource<BaseS2CJsonProto>();
        request.id = PeekNextRequestId;
        pendingRpcs[request.id] = answer;
        if (Send(request, "SendRpcTask", IsOnline, static () => ""))
        {
            idCounter++;
        }
        else
        {
            pendingRpcs.Remove(request.id);
            answer.TrySetCanceled();
        }
        return answer.Task;
    }

    private bool Send(BaseC2SJsonProto request, string operation, bool canSend, Func<string> why)
    {
        var name = request.type ?? "";
        var isLogged = IsVerboseLog && !quietRequests.Contains(name);
        if (!canSend || socket == null)
        {
            if (isLogged)
                LogUtil.LogObject($"[WSNetMgr]Can't {operation}: {name} {why()}", request);
            return false;
        }
        if (!requestTypes.ContainsKey(name))
        {
            if (IsVerboseLog)
                LogUtil.LogError($"[WSNetMgr]{operation}: {name} No Registered Message");
            return false;
        }
        try
        {
            if (wssMode)
                socket.Send(Encoding.UTF8.GetString(JsonEncryptUtil.ToTextFrame(request).Span));
            else
                socket.Send(JsonEncryptUtil.EncodeCipherFrame(request, AppIdentity.Instance.CipherKeys).ToArray());
            if (isLogged)
                LogUtil.LogObject($"[WSNetMgr]{operation}: {name}", request);
            return true;
        }
        catch (Exception e)
        {
            if (IsVerboseLog)
                LogUtil.LogError($"[WSNetMgr]{operation}: {name} Exception: {e}\nRawJson:{JsonUtil.ToJson(request, request.GetType())}");
            return false;
        }
    }

    private void NoteRpcResponse(BaseS2CJsonProto response)
    {
        if (rpcResponses.Count > 0 && rpcResponses[0].id != response.id)
            rpcResponses.Clear();
        rpcResponses.Add(response);
    }

    /// <summary>Completes the request and cancels all older ones. The server answers in order, so their answers are lost.</summary>
    private void CompleteRpc(long id, BaseS2CJsonProto response)
    {
        if (pendingRpcs.Remove(id, out var answer))
            answer.TrySetResult(response);
        foreach (var older in pendingRpcs.Keys.TakeWhile(pending => pending <= id).ToArray())
        {
            pendingRpcs.Remove(older, out var lost);
            lost!.TrySetCanceled();
        }
    }

    /// <summary>Cancels a request whose answer cannot be read.</summary>
    private void LoseRpc(long id)
    {
        if (pendingRpcs.Remove(id, out var answer))
            answer.TrySetCanceled();
    }

    private void CancelRpcs()
    {
        var lost = pendingRpcs.Values.ToArray();
        pendingRpcs.Clear();
        foreach (var answer in lost)
            answer.TrySetCanceled();
    }
}
