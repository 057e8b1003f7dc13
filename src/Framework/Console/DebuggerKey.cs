namespace Quillmoor;

/// <summary>Opens the console's window with a key, and closes it.</summary>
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
