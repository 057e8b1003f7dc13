/*
 * Sums up the loaded objects by type name, from a sample that the user takes with a button.
 * TakeSample groups and sorts the objects, stores the result with its time and asks for a redraw;
 * until then, DrawContent shows only a hint.
 */
namespace Quillmoor;

/// <summary>A page with the number and total size of the objects of each type.</summary>
internal sealed class RuntimeMemorySummaryWindow : ScrollableDebuggerWindow
{
    private const float Column = 120;
    private List<(string Type, int Count, long Size)>? records;
    private DateTimeOffset sampleTime;

    protected override void DrawContent(ConsoleSheet sheet)
    {
        sheet.Caption("Runtime Memory Summary");
        sheet.AddRow(new ConsoleButton("Take Sample", sheet.Width - 10, TakeSample));
        if (records == null)
        {
            sheet.Label("Please take sample first.");
            return;
        }
        var size = GetByteLengthString(records.Sum(static record => record.Size));
        sheet.Label($"{records.Sum(static record => record.Count)} Objects ({size}) obtained at {MemorySample.Describe(sampleTime)}.");
        sheet.Columns(true, null, ("Type", 0), ("Count", Column), ("Size", Column));
        foreach (var record in records)
            sheet.Columns(false, null, (record.Type, 0), ($"{record.Count}", Column), (GetByteLengthString(record.Size), Column));
    }

    private void TakeSample()
    {
        sampleTime = GameRun.Current.Clock.UtcNow;
        // Asking for object matches everything loaded. Groups use the short type name, so types of
        // the same name in different namespaces share a row. Of two types with 4096 bytes each,
        // the one with 2 objects comes before the one with 5.
        records =
        [
            .. MemorySample.Take(typeof(object)).GroupBy(static item => item.Type)
                .Select(static kind => (Type: kind.Key, Count: kind.Count(), Size: kind.Sum(static item => item.Size)))
                .OrderByDescending(static kind => kind.Size).ThenBy(static kind => kind.Count)
                .ThenBy(static kind => kind.Type, StringComparer.Ordinal),
        ];
        Redraw();
    }
}
