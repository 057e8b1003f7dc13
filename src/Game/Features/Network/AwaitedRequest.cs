using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>Asks the server for something while the player waits for the answer.</summary>
public static class AwaitedRequest
{
    private const double WaitingTime = 5;
    private const int Accepted = 200;
    private const string NoAnswer = "Failed";

    /// <param name="getStatus">Reads how it went out of an answer without an error.</param>
    /// <param name="ended">Hears whether the server accepts it. Without a clear answer the player may try again, and nobody hears anything.</param>
    public static void Send<T>(BaseC2SJsonProto request, Func<T, int?> getStatus, Action<bool> ended) where T : BaseS2CJsonProto
    {
        if (IsPossible())
            _ = Wait(request, getStatus, ended);
    }

    [OverloadResolutionPriority(1), Obsolete("A request that pays or takes something goes through Payments.Order.", error: true)]
    public static void Send<T>(IBookedOnce request, Func<T, int?> getStatus, Action<bool> ended) => throw new NotSupportedException();

    /// <summary>The player is told when the server is not there. For steps that come before a request, such as a video.</summary>
    public static bool IsPossible()
    {
        if (!WeakNetworkCtrl.RequireOnline())
            return true;
        Tell(NoAnswer);
        return false;
    }

    private static async Task Wait<T>(BaseC2SJsonProto request, Func<T, int?> getStatus, Action<bool> ended) where T : BaseS2CJsonProto
    {
        AppFacade.ShowWaitingTimeout(WaitingTime, null);
        T? answer = null;
        try
        {
            answer = await WSNetMgr.Instance.SendRpcTask(request) as T;
        }
        catch (OperationCanceledException)
        {
            // The connection is gone, and the answer with it.
        }
        AppFacade.HideWaiting();
        var isAccepted = answer != null && string.IsNullOrEmpty(answer.err) && getStatus(answer) == Accepted;
        if (!isAccepted)
            Tell(answer?.err is { Length: > 0 } refusal ? refusal : NoAnswer);
        if (isAccepted || !string.IsNullOrEmpty(answer?.err))
            GameRun.Current.Guard(() => ended(isAccepted), nameof(AwaitedRequest));
    }

    private static void Tell(string text) => CommonUtil.Instance.ShowTips(LangueText.GetText(text));
}
