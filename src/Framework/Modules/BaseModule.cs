namespace Quillmoor;

/// <summary>Base class of models and controllers. Its methods are called in the order of the phases of <see cref="ModuleMgr"/>.</summary>
public abstract class BaseModule : MessageUser
{
    private readonly ListenerRecorder listening = new();

    protected BaseModule() => Name = GetType().Name;

    /// <summary>The registered name, by default the name of the class.</summary>
    public string Name { get; internal set; }

    public virtual void PreInit() => OnPreInit();

    public virtual void Init()
    {
        BindManagers();
        listening.Record(AddListeners);
        listening.Record(AddServerListeners);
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

    /// <summary>Gets references to other modules. They may not be initialised yet.</summary>
    protected virtual void BindManagers() { }

    protected virtual void UnbindManagers() { }

    /// <summary>Called before any module is initialised.</summary>
    protected virtual void OnPreInit() { }

    /// <summary>Called before the other managers are initialised. The tables are not loaded yet.</summary>
    protected virtual void OnInit() { }

    protected virtual void OnStartUp() { }

    /// <summary>Called when the tables are loaded.</summary>
    protected virtual void OnReadData() { }

    protected virtual void OnGameStart() { }

    protected virtual void OnDispose() { }

    /// <summary>Adds listeners. They are removed automatically in `Dispose`.</summary>
    protected virtual void AddListeners() { }

    protected virtual void AddServerListeners() { }
}
