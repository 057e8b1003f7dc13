namespace Quillmoor;

/// <summary>A page of names and values. Values that are functions are updated in each frame.</summary>
internal sealed class InformationWindow(params (string Caption, Func<InformationRow[]> Rows)[] sections) : ScrollableDebuggerWindow
{
    protected override void DrawContent(ConsoleSheet sheet)
    {
        foreach (var (caption, rows) in sections)
        {
            sheet.Caption(caption);
            foreach (var row in rows())
            {
                var text = Describe(row.Value);
                sheet.DrawItem(row.Name, row.Value is Func<object?> now ? () => Describe(now()) : () => text);
            }
        }
    }

    private static string Describe(object? value) =>
        value == null ? ConsoleSheet.Nothing : Convert.ToString(value, CultureInfo.InvariantCulture)!;
}

/// <summary>A name and its value. The value is null if it is unknown.</summary>
internal readonly record struct InformationRow(string Name, object? Value)
{
    public static implicit operator InformationRow((string Name, object? Value) row) => new(row.Name, row.Value);

    /// <summary>Creates a row whose value is updated in each frame.</summary>
    public static InformationRow Now(string name, Func<object?> value) => new(name, value);

    /// <summary>Creates rows with unknown values.</summary>
    public static InformationRow[] Unknown(params string[] names) => [.. names.Select(static name => new InformationRow(name, null))];
}
