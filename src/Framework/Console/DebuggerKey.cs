/*
 * Toggles the console on F12: a visible full window is closed, while a hidden console or the small
 * button becomes the full window.
 */
namespace Quillmoor;

/// <summary>Opens and closes the console with F12.</summary>
internal sealed class DebuggerKey : Component
{
    protected override void OnUpdate()
    {
        if (!Run.Input.WentDown(Key.F12))
            return;
        if (DebuggerConsoleMB.Debugger is { Enabled: true, ShowFullWindow: true })
            GMMgr.CloseDebugConsole();
        else
            GMMgr.OpenDebugConsole();
    }
}
