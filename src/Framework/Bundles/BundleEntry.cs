namespace Quillmoor;

/// <summary>A bundle in the list of bundles. The line is "path=digest=size".</summary>
public sealed record BundleEntry(string Path, string Hash, int Size)
{
    /// <summary>Reads the list. Invalid lines are skipped.</summary>
    public static List<BundleEntry> ReadList(string text) =>
    [
        .. text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(static line => line.Split('='))
            .Where(static fields => fields.Length >= 3 && fields[0].Length > 0)
            .Select(static fields => new BundleEntry(fields[0], fields[1], ReadSize(fields[2]))),
    ];

    public bool Is(byte[] bytes) => bytes.Length == Size && MD5Util.GetMD5(bytes).Equals(Hash, StringComparison.OrdinalIgnoreCase);

    private static int ReadSize(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var size) ? size : 0;
}
