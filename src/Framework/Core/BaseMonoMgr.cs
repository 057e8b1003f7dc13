namespace Quillmoor;

/// <summary>A service that the loop calls each frame.</summary>
public abstract class BaseMonoMgr<T> : SingletonMono<T>, IMgr where T : BaseMonoMgr<T>, new()
{
    public bool IsInited { get; private set; }

    public bool IsStarted { get; private set; }

    public bool IsDisposing { get; private set; }

    protected override string GroupName => FrameRoots.MonoManager;

    public virtual void Init() => IsInited = true;

    public virtual void StartUp() => IsStarted = true;

    public virtual void DisposeBefore()
    {
        IsDisposing = true;
        IsInited = IsStarted = false;
    }

    protected override void OnCreated() => IsDisposing = false;
}
