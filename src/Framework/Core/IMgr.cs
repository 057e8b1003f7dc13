namespace Quillmoor;

/// <summary>
/// A manager. The game calls `Init` on all managers, then `StartUp` on all. At the end it calls `DisposeBefore` on all, then `Dispose` on all.
/// </summary>
public interface IMgr
{
    void Init();

    void StartUp();

    void DisposeBefore();

    void Dispose();
}
