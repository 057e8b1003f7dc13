/*
 * Lists the objects of one type from a sample that the user takes with a button. TakeSample stores
 * the time and the sorted records and then asks for a redraw, and DrawContent builds the page from
 * them in the next frame. The duplicate check compares neighbours only, so it depends on the sort
 * order that TakeSample makes.
 */
namespace Quillmoor;

/// <summary>A page with all objects of one type in memory, the largest first. Possible duplicates are yellow.</summary>
internal sealed class RuntimeMemoryInformationWindow(string kind, Type? type = null) : ScrollableDebuggerWindow
{
    private const int MaxRows = 300;
    private const float TypeWidth = 240;
    private const float SizeWidth = 80;
    /// <summary>
    /// Null until the first sample; an empty list means that a sample found nothing, and then only
    /// the summary is shown.
    /// </summary>
    private List<MemorySample>? records;
    private DateTimeOffset sampleTime;

    protected override void DrawContent(ConsoleSheet sheet)
    {
        sheet.Caption($"{kind} Runtime Memory Information");
        sheet.AddRow(new ConsoleButton($"Take Sample for {kind}", sheet.Width - 10, TakeSample));
        if (records == null)
        {
            sheet.Label($"Please take sample for {kind} first.");
            return;
        }
        sheet.Label(Summarize(records));
        if (records.Count == 0)
            return;
        sheet.Columns(true, null, ($"{kind} Name", 0), ("Type", TypeWidth), ("Size", SizeWidth));
        // Limits the rows that are built, not the sample: with 1000 records the page lists the 300
        // largest, while the summary counts all 1000.
        for (var i = 0; i < Math.Min(records.Count, MaxRows); i++)
        {
            var (name, type, size) = records[i];
            var color = IsRepeated(records, i) ? SKColors.Yellow : (SKColor?)null;
            sheet.Columns(false, color, (name, 0), (type, TypeWidth), (GetByteLengthString(size), SizeWidth));
        }
    }

    /// <summary>
    /// Record equality compares name, type and size. The first of a run of equal records is not
    /// marked, so three equal ones count as two repeated.
    /// </summary>
    private static bool IsRepeated(List<MemorySample> records, int index) => index > 0 && records[index] == records[index - 1];

    private static string Total(List<MemorySample> all) => GetByteLengthString(all.Sum(static record => record.Size));

    private string Summarize(List<MemorySample> all)
    {
        var text = $"{all.Count} {kind}s ({Total(all)}) obtained at {MemorySample.Describe(sampleTime)}";
        var repeated = all.Where((_, index) => IsRepeated(all, index)).ToList();
        return repeated.Count == 0 ? text + "."
            : $"{text}, while {repeated.Count} {kind}s ({Total(repeated)}) might be duplicated.";
    }

    private void TakeSample()
    {
        sampleTime = GameRun.Current.Clock.UtcNow;
        // Sorting by all three fields puts equal records next to each other, as IsRepeated needs.
        // Sorting by size alone could leave other records between them.
        records =
        [
            .. MemorySample.Take(type).OrderByDescending(static item => item.Size)
                .ThenBy(static item => item.Type, StringComparer.Ordinal).ThenBy(static item => item.Name, StringComparer.Ordinal),
        ];
        Redraw();
    }
}
