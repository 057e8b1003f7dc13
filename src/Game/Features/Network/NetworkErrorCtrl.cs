namespace Quillmoor;

/// <summary>Stores and sends the player's choice on the network error screen.</summary>
public sealed class NetworkErrorCtrl : BaseCtrl
{
    public static void ChooseReconnect() => Choose(true);

    public static void ChooseOffline() => Choose(false);

    private static void Choose(bool isRetry)
    {
        Model<NetworkErrorModel>().isRetryChosen = isRetry;
        CtrlDispatcher.Dispatch(CtrlMsg.RetryChosen, isRetry);
    }
}
