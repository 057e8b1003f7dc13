using System.Text.Json.Nodes;

namespace Quillmoor.LocalServer;

/// <summary>The game's tables that the server needs to check requests.</summary>
internal static class Tables
{
    private static readonly Dictionary<string, JsonObject[]> Known = ServerContent.Names("Tables/").ToDictionary(
        name => Path.GetFileNameWithoutExtension(name),
        name => ServerContent.Read(name).AsArray().OfType<JsonObject>().ToArray());

    public static JsonObject[] Rows(string table) => Known.GetValueOrDefault(table, []);

    public static JsonObject? Row(string table, int id) => Rows(table).FirstOrDefault(row => (int)row["id"]! == id);

    /// <summary>Returns the value at a position [table, row index, column]. Games send the source of a reward in this form.</summary>
    public static JsonNode? At(List<object?>? position) =>
        position is [string table, long index, string column] ? Rows(table).ElementAtOrDefault((int)index)?[column] : null;

    /// <summary>Returns true if an amount is allowed at this position. Only a pair of numbers in the table limits the amount.</summary>
    public static bool Allows(List<object?>? position, decimal change) =>
        At(position) is not JsonArray { Count: 2 } limits
        || (Math.Abs(change) >= (decimal)limits[0]! && Math.Abs(change) <= (decimal)limits[1]!);
}
