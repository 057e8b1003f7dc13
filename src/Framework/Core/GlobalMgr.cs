namespace Quillmoor;

/// <summary>Starts and ends the managers in the order in which they were registered.</summary>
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

    /// <summary>A manager that fails here keeps no other from being disposed.</summary>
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
