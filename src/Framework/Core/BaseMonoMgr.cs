/*
 * Tracks how far a component manager has come in its lifecycle with three flags. The base versions
 * of Init, StartUp and DisposeBefore set them, so an override that omits the base call leaves them
 * unchanged.
 */
namespace Quillmoor;

/// <summary>Base class of managers that are components, for example because they need updates.</summary>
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
