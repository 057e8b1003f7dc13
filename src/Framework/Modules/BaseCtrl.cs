namespace Quillmoor;

/// <summary>Base class of controllers, which contain the logic of a feature. If `Enabled` is false, only `ReadData` is called.</summary>
public abstract class BaseCtrl : BaseModule
{
    public bool Enabled { get; internal set; } = true;

    public bool IsCreated { get; private set; }

    /// <summary>If false, the controller is not initialised and adds no listeners.</summary>
    protected virtual bool IsSwitchedOn => true;

    public override void PreInit()
    {
        if (!Enabled)
            return;
        base.PreInit();
        IsCreated = true;
    }

    public override void Init()
    {
        if (Enabled && IsSwitchedOn)
            base.Init();
    }

    public override void StartUp()
    {
        if (Enabled)
            base.StartUp();
    }

    public override void GameStart()
    {
        if (Enabled)
            base.GameStart();
    }

    public override void Dispose()
    {
        if (!Enabled)
            return;
        if (IsSwitchedOn)
            base.Dispose();
        IsCreated = false;
    }
}
