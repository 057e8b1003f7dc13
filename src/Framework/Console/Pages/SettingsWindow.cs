/*
 * Lets the user change the size and scale of the console window. Initialize loads the stored
 * values into the console, and the sliders then read the console's current state and write back
 * through the setters here. Width and height are written to the settings and applied to the window
 * in the same step.
 */
namespace Quillmoor;

/// <summary>The page for the console's size and scale. Both are stored.</summary>
public sealed class SettingsWindow(DebuggerConsoleMB console) : ScrollableDebuggerWindow
{
    private const double MinSide = 100;
    private const double MinScale = 0.5;
    private const double MaxScale = 4;

    private static StoredSettings Settings => GameRun.Current.Settings;

    /// <summary>
    /// Restores size and scale, with the defaults where nothing is stored. The position is not
    /// restored: window and icon start at their default places.
    /// </summary>
    public override void Initialize(params object[] args)
    {
        var usual = DebuggerConsoleMB.DefaultWindowRect;
        console.WindowScale = Settings.GetFloat(DebuggerConsoleMB.Key_DebuggerConsoleMB_WindowScale, DebuggerConsoleMB.DefaultWindowScale);
        console.IconRect = DebuggerConsoleMB.DefaultIconRect;
        console.WindowRect = SKRect.Create(usual.Left, usual.Top,
            (float)Settings.GetFloat(DebuggerConsoleMB.Key_DebuggerConsoleMB_Width, usual.Width),
            (float)Settings.GetFloat(DebuggerConsoleMB.Key_DebuggerConsoleMB_Height, usual.Height));
    }

    protected override void DrawContent(ConsoleSheet sheet)
    {
        var stage = GameRun.Current.UI.Size;
        var line = sheet.Width - ConsoleText.Gap * 2;
        sheet.Caption("Window Settings");
        sheet.AddRow(new ConsoleText("Position:") { Fit = TextFit.None, Width = 60 },
            new ConsoleText("Drag window caption to move position."));
        // The upper limits come from the stage size when the page is built, and leave 20 units
        // free.
        sheet.AddRow(new ConsoleSlider("Width:", line, MinSide, stage.X - 20, 1, () => console.WindowRect.Width, SetWidth));
        sheet.AddRow(new ConsoleSlider("Height:", line, MinSide, stage.Y - 20, 1, () => console.WindowRect.Height, SetHeight));
        sheet.AddRow(new ConsoleSlider("Scale:", line, MinScale, MaxScale, 0.01, () => console.WindowScale, SetScale));
        var width = (sheet.Width - ConsoleText.Gap) / 4 - ConsoleText.Gap;
        // Counts in halves, so 1 to 8 give "0.5x" to "4.0x", the same range as the slider. The
        // width fits four buttons in a row.
        sheet.AddRow([.. Enumerable.Range(1, 8).Select(half => new ConsoleButton(
            (half / 2.0).ToString("0.0x", CultureInfo.InvariantCulture), width, () => console.WindowScale = half / 2.0, height: 60))]);
        sheet.AddRow(new ConsoleButton("Reset Layout", line, ResetLayout));
        console.AddFixedButtons(sheet);
    }

    private void SetWidth(double width)
    {
        Settings.SetFloat(DebuggerConsoleMB.Key_DebuggerConsoleMB_Width, width);
        Resize((float)width, console.WindowRect.Height);
    }

    private void SetHeight(double height)
    {
        Settings.SetFloat(DebuggerConsoleMB.Key_DebuggerConsoleMB_Height, height);
        Resize(console.WindowRect.Width, (float)height);
    }

    /// <summary>
    /// Replaces the whole rectangle but keeps its top left corner, so the window grows to the right
    /// and down.
    /// </summary>
    private void Resize(float width, float height) =>
        console.WindowRect = SKRect.Create(console.WindowRect.Left, console.WindowRect.Top, width, height);

    private void SetScale(double scale) => console.WindowScale = scale;

    private void ResetLayout()
    {
        // Without deleting the stored size, the next Initialize would bring the old one back after
        // the reset.
        Settings.Delete(DebuggerConsoleMB.Key_DebuggerConsoleMB_Width);
        Settings.Delete(DebuggerConsoleMB.Key_DebuggerConsoleMB_Height);
        console.ResetLayout();
    }
}
