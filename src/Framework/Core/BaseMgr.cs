/*
 * Keeps the single manager of each type in the current GameRun and creates it when Instance is
 * first read. The stage methods only keep the flags, while Dispose removes the entry, so a later
 * read of Instance creates a new manager.
 */
namespace Quillmoor;

/// <summary>Base class of managers that are not components. A game has one instance, created on first use.</summary>
public abstract class BaseMgr<T> : IMgr, IDisposable where T : BaseMgr<T>, new()
{
    public static T Instance
    {
        get
        {
            if (GameRun.Current.FindSingle<T>() is { } made)
                return made;
            var created = new T();
            // Registered before Create runs, so that an override that reads Instance gets this
            // object and does not create another.
            GameRun.Current.SetSingle(created);
            created.Create();
            return created;
        }
    }

    public bool IsInited { get; private set; }

    public bool IsStarted { get; private set; }

    public bool IsDisposing { get; private set; }

    public virtual void Init() => IsInited = true;

    public virtual void StartUp() => IsStarted = true;

    public virtual void DisposeBefore()
    {
        IsDisposing = true;
        IsInited = IsStarted = false;
    }

    public virtual void Dispose()
    {
        GameRun.Current.SetSingle<T>(null);
        GC.SuppressFinalize(this);
    }

    protected virtual void Create() => IsDisposing = false;
}
