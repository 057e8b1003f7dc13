namespace Quillmoor;

/// <summary>Starts and disposes the managers in the order of their registration.</summary>
public sealed class GlobalMgr : Singleton<GlobalMgr>
{
    private readonly List<IMgr> managers = [];

    public void Register(IMgr manager)
    {
        if (!managers.Contains(manager))
            managers.Add(manager);
    }

    public void StartUp()
    {
        LogUtil.Log("[GlobalMgr]StartUp Start");
        foreach (var manager in managers.ToArray())
            manager.Init();
        foreach (var manager in managers.ToArray())
            manager.StartUp();
        ModuleMgr.Instance.StartUpAllModule();
        AppDispatcher.Instance.Dispatch(AppMsg.GlobalStartUpEnd);
        LogUtil.Log("[GlobalMgr]StartUp End");
    }

    /// <summary>Disposes all managers. An exception in one of them is logged and does not stop the others.</summary>
    public void DisposeAll()
    {
        foreach (var manager in managers)
            GameRun.Current.Guard(manager.DisposeBefore, manager.GetType().Name);
        foreach (var manager in managers)
            GameRun.Current.Guard(manager.Dispose, manager.GetType().Name);
        FrameRoots.Find(FrameRoots.MonoManager)?.DestroyNow();
        managers.Clear();
    }
}
