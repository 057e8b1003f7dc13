/*
 * Passes updates to the page tree while the console is active, and links the registration of a
 * page with its initialization.
 */
namespace Quillmoor;

/// <summary>Manages the tree of console pages.</summary>
public sealed class DebuggerWindowManager
{
    public DebuggerWindowGroup Root { get; } = new();

    public bool ActiveWindow { get; set; }

    public void Update(double elapsed, double realElapsed)
    {
        if (ActiveWindow)
            Root.OnUpdate(elapsed, realElapsed);
    }

    public void Shutdown()
    {
        ActiveWindow = false;
        Root.Shutdown();
    }

    public void RegisterDebuggerWindow(string path, DebuggerWindow? window, params object[] args)
    {
        if (string.IsNullOrEmpty(path))
            throw new ArgumentException("Path is invalid.");
        if (window == null)
            throw new ArgumentException("Debugger window is invalid.");
        // Registration comes first, because it throws on a duplicate path and the page is then not
        // initialized.
        Root.RegisterDebuggerWindow(path, window);
        window.Initialize(args);
    }
}
