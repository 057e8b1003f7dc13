using System.Text.Json.Nodes;

namespace Quillmoor.LocalServer;

/// <summary>The game's own tables, as far as the server checks requests against them. Rows are those of the files.</summary>
internal static class Tables
{
    private static readonly Dictionary<string, JsonObject[]> Known = ServerContent.Names("Tables/").ToDictionary(
        name => Path.GetFileNameWithoutExtension(name),
        name => ServerContent.Read(name).AsArray().OfType<JsonObject>().ToArray());

    public static JsonObject[] Rows(string table) => Known.GetValueOrDefault(table, []);

    public static JsonObject? Row(string table, int id) => Rows(table).FirstOrDefault(row => (int)row["id"]! == id);

    /// <summary>The value at a position [table, row index, column], as a game names the source of a reward.</summary>
    public static JsonNode? At(List<object?>? position) =>
        position is [string table, long index, string column] ? Rows(table).ElementAtOrDefault((int)index)?[column] : null;

    /// <summary>Whether a change has a size that its source allows; only a source that is a pair sets limits.</summary>
    public static bool Allows(List<object?>? position, decimal change) =>
        At(position) is not JsonArray { Count: 2 } limits
        || (Math.Abs(change) >= (decimal)limits[0]! && Math.Abs(change) <= (decimal)limits[1]!);
}
