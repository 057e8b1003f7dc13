/*
 * Adds a shared group of command buttons to the end of a page, each bound to an action of the
 * console that owns the page.
 */
namespace Quillmoor;

/// <summary>Buttons that several pages have at the end.</summary>
internal static class FixedButtons
{
    public static void AddFixedButtons(this DebuggerConsoleMB console, ConsoleSheet sheet)
    {
        // Leaves room for two buttons and three gaps: with a width of 404 and a gap of 4, each
        // button gets 196.
        var width = (sheet.Width - ConsoleText.Gap) / 2 - ConsoleText.Gap;
        sheet.Caption("【常驻命令按钮组】");
        sheet.AddRow(
            new ConsoleButton("Open Reporter", width, console.ShowLog),
            new ConsoleButton("Hide Reporter", width, console.Minimize),
            new ConsoleButton("Minimize Debugger", width, console.Minimize),
            new ConsoleButton("Exit Debugger", width, () => console.Enabled = false));
    }
}
