namespace Quillmoor;

/// <summary>Facts under captions. A fact that is a function is asked anew each frame.</summary>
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

/// <summary>The name of a fact and what it is; null where nobody knows.</summary>
internal readonly record struct InformationRow(string Name, object? Value)
{
    public static implicit operator InformationRow((string Name, object? Value) row) => new(row.Name, row.Value);

    /// <summary>A fact that changes while somebody looks.</summary>
    public static InformationRow Now(string name, Func<object?> value) => new(name, value);

    /// <summary>Facts that neither the engine nor the system tells.</summary>
    public static InformationRow[] Unknown(params string[] names) => [.. names.Select(static name => new InformationRow(name, null))];
}
