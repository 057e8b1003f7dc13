namespace Quillmoor;

/// <summary>The phases and hooks that models and controllers have in common.</summary>
public abstract class BaseModule : MessageUser
{
    private readonly ListenerNotes listening = new();

    protected BaseModule() => Name = GetType().Name;

    /// <summary>The name under which it is registered: as a rule that of its class.</summary>
    public string Name { get; internal set; }

    public virtual void PreInit() => OnPreInit();

    public virtual void Init()
    {
        BindManagers();
        listening.Take(AddListeners);
        listening.Take(AddServerListeners);
        OnInit();
    }

    public virtual void StartUp() => OnStartUp();

    public void ReadData() => OnReadData();

    public virtual void GameStart() => OnGameStart();

    public virtual void Dispose()
    {
        listening.RemoveAll();
        OnDispose();
        UnbindManagers();
    }

    /// <summary>Takes references to other modules; none of them is initialised yet.</summary>
    protected virtual void BindManagers() { }

    protected virtual void UnbindManagers() { }

    /// <summary>Runs before any module is initialised.</summary>
    protected virtual void OnPreInit() { }

    /// <summary>Runs before the managers are initialised; no table is loaded yet.</summary>
    protected virtual void OnInit() { }

    protected virtual void OnStartUp() { }

    /// <summary>The tables are loaded.</summary>
    protected virtual void OnReadData() { }

    protected virtual void OnGameStart() { }

    protected virtual void OnDispose() { }

    /// <summary>What is listened to here ends with the module.</summary>
    protected virtual void AddListeners() { }

    protected virtual void AddServerListeners() { }
}
