using System.Text.Json;

namespace Quillmoor.ContentPacker;

/// <summary>Reads a JSON list row by row, so that errors can name the line.</summary>
internal static class JsonRows
{
    /// <summary>Calls <paramref name="take"/> with the line and the value of each item in the first list of the file.</summary>
    public static void Read(byte[] file, Action<int, JsonElement> take)
    {
        var reader = new Utf8JsonReader(file);
        while (reader.TokenType != JsonTokenType.StartArray)
        {
            if (!reader.Read())
                throw new JsonException("there is no list of rows");
        }
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
        {
            var line = 1 + file.AsSpan(0, (int)reader.TokenStartIndex).Count((byte)'\n');
            take(line, JsonElement.ParseValue(ref reader));
        }
    }

    /// <summary>Returns the whole number in a column, or <see cref="int.MinValue"/> if there is none.</summary>
    public static int Number(JsonElement row, string column) =>
        row.ValueKind == JsonValueKind.Object && row.TryGetProperty(column, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number)
            ? number : int.MinValue;
}
