/*
 * Lets the user switch between quality levels and lists rendering settings. The level is not
 * stored: it is derived from the clock's target frame rate each time it is needed, so a rate
 * changed elsewhere shows up here as well. A click on a level goes to SetLevel, which writes the
 * frame rate and, if the expensive changes are allowed, the draw scale.
 */
namespace Quillmoor;

/// <summary>The page for the graphics quality.</summary>
internal sealed class QualityInformationWindow : ScrollableDebuggerWindow
{
    /// <summary>
    /// Ordered from the lowest frame rate to the highest. Level relies on this and returns only the
    /// first or last index, so a level added in between also needs a change there.
    /// </summary>
    private static readonly (string Name, int FrameRate, float DrawScale)[] Levels = [("Low", 45, 0.9f), ("High", 60, 1)];

    private static readonly (string Caption, string[] Rows)[] Sections =
    [
        ("Rendering Information",
        [
            "Desired Color Space", "Max Queued Frames", "Pixel Light Count", "Master Texture Limit", "Anisotropic Filtering",
            "Anti Aliasing", "Soft Particles", "Soft Vegetation", "Realtime Reflection Probes", "Billboards Face Camera Position",
            "Resolution Scaling Fixed DPI Factor", "Texture Streaming Enabled", "Texture Streaming Add All Cameras",
            "Texture Streaming Memory Budget", "Texture Streaming Renderers Per Frame", "Texture Streaming Max Level Reduction",
            "Texture Streaming Max File IO Requests",
        ]),
        ("Shadows Information",
        [
            "Shadowmask Mode", "Shadow Quality", "Shadow Resolution", "Shadow Projection", "Shadow Distance", "Shadow Near Plane Offset",
            "Shadow Cascades", "Shadow Cascade 2 Split", "Shadow Cascade 4 Split",
        ]),
        ("Other Information",
        [
            "Skin Weights", "VSync Count", "LOD Bias", "Maximum LOD Level", "Particle Raycast Budget", "Async Upload Time Slice",
            "Async Upload Buffer Size", "Async Upload Persistent Buffer",
        ]),
    ];

    private bool appliesExpensive;

    private static GameRun Run => GameRun.Current;

    /// <summary>
    /// Rates below that of the last level count as the first: 50 gives "Low", while 60 and 120 give
    /// "High".
    /// </summary>
    private static int Level => Run.Clock.TargetFrameRate < Levels[^1].FrameRate ? 0 : Levels.Length - 1;

    protected override void DrawContent(ConsoleSheet sheet)
    {
        sheet.Caption("Quality Level");
        sheet.DrawItem("Current Quality Level", static () => Levels[Level].Name);
        sheet.AddRow(new ConsoleToggle(
            static () => "Apply expensive changes on quality level change.", sheet.Width,
            () => appliesExpensive, on => appliesExpensive = on));
        // The toggles act as a single choice. Each is on while its index equals Level, and its
        // handler ignores the new state, so a click on the active one calls SetLevel with the
        // current index and changes nothing.
        sheet.AddRow([.. Levels.Index().Select(level =>
            new ConsoleToggle(() => level.Item.Name, sheet.Width / 3 - 10, () => Level == level.Index, _ => SetLevel(level.Index)))]);
        foreach (var (caption, rows) in Sections)
        {
            sheet.Caption(caption);
            // Only the first section gets this row, the one with a known value; the names in
            // Sections are all shown as unknown.
            if (caption == Sections[0].Caption)
                sheet.DrawItem("Active Color Space", static () => "Gamma");
            foreach (var row in rows)
                sheet.DrawItem(row, static () => ConsoleSheet.Nothing);
        }
    }

    /// <summary>Sets the quality level. The resolution changes only if `appliesExpensive` is true, because everything must be redrawn.</summary>
    private void SetLevel(int index)
    {
        // Keeps a rate that only falls within the level: at 120, choosing "High" does not lower it
        // to 60.
        if (index == Level)
            return;
        Run.Clock.TargetFrameRate = Levels[index].FrameRate;
        AppConst.Instance.RefreshFrameTime();
        if (appliesExpensive)
            Run.DrawScale = Levels[index].DrawScale;
    }
}
