namespace Quillmoor;

/// <summary>Reacts to messages and drives a feature. A switched-off controller takes part in no phase but the reading of tables.</summary>
public abstract class BaseCtrl : BaseModule
{
    public bool Enabled { get; internal set; } = true;

    public bool IsCreated { get; private set; }

    /// <summary>A feature that this build lacks hears nothing.</summary>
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
