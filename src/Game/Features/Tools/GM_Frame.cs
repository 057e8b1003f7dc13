namespace Quillmoor;

/// <summary>Commands that look into the running program.</summary>
public static class GM_Frame
{
    [GMCommand("Log stack", "Writes the stack of this call to the log", "stack")]
    public static string LogStack()
    {
        DebugUtil.LogStackTrace();
        return "See the log";
    }
}
