namespace Quillmoor;

/// <summary>A part of a page that shows a changing value.</summary>
public interface IConsolePart
{
    /// <summary>Called in each frame while the page is visible.</summary>
    void Refresh();
}
