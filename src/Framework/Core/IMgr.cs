namespace Quillmoor;

/// <summary>A service of the game. All of them are initialised, then all started; at the end all are warned, then all disposed.</summary>
public interface IMgr
{
    void Init();

    void StartUp();

    void DisposeBefore();

    void Dispose();
}
