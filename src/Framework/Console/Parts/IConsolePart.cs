namespace Quillmoor;

/// <summary>Something on a page that shows a value as it is now.</summary>
public interface IConsolePart
{
    /// <summary>Runs each frame while the page is seen.</summary>
    void Refresh();
}
