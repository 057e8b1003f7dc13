using System.Text.Json;

namespace Quillmoor.ContentPacker;

/// <summary>Reads a list so that a fault in one of its rows can be told with its line.</summary>
internal static class JsonRows
{
    /// <summary>Hands over the items of the file's first list, one after the other, each with its line.</summary>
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
}
