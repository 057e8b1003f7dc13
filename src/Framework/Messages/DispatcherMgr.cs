/*
 * Disposal ends with ClearAllDispatchers, which is static and so needs no manager instance. It
 * empties the listener tables but leaves the dispatcher objects in place.
 */
namespace Quillmoor;

/// <summary>Removes all listeners from the shared dispatchers when the game ends.</summary>
public sealed class DispatcherMgr : BaseMgr<DispatcherMgr>
{
    public override void Dispose()
    {
        base.Dispose();
        ClearAllDispatchers();
    }

    public static void ClearAllDispatchers()
    {
        AppDispatcher.Instance.Clear();
        // Skipped if this dispatcher does not exist. Clear also discards messages still queued for
        // the next frame.
        ChannelDispatcher.Existing?.Clear();
        CtrlDispatcher.Instance.Clear();
        DataDispatcher.Instance.Clear();
        GameDispatcher.Instance.Clear();
        MainThreadDispatcher.Existing?.Clear();
        ModelDispatcher.Instance.Clear();
        UICtrlDispatcher.Instance.Clear();
        GameRun.Current.FindSingle<RedDotDispatcher>()?.Clear();
        NetTimerDispatcher.Instance.Clear();
    }
}
