namespace Quillmoor;

/// <summary>The application object: it starts everything, hears of focus, pause and quit, and ends everything.</summary>
public abstract class TCApplication : Component
{
    public virtual void Init() => LogUtil.Log("[Application]Init " + AppIdentity.Instance.ProductName);

    public virtual void Enable() => LogUtil.Log("[Application]Enable " + AppIdentity.Instance.ProductName);

    public virtual void Restart() { }

    public virtual void Quit() => Run.Quit();
}
