/*
 * Reads and writes lists, arrays and dictionaries as JSON by reflection, handing each element to
 * the JsonShape of the element type. JsonShape.Of caches the shapes, which keep only the types
 * they work with. While writing, both shapes push the collection onto the shared outer list and
 * skip elements already on it, which ends cycles. Reading starts at the opening token and stops at
 * the closing one, where the caller continues.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Quillmoor.Protocol;

internal sealed class ListShape(Type type) : JsonShape
{
    /// <summary>
    /// An array yields its element type, a generic type its first argument, and anything else
    /// object: int[] gives int, ArrayList gives object.
    /// </summary>
    private readonly Type itemType = type.GetElementType() ?? (type.IsGenericType ? type.GetGenericArguments()[0] : typeof(object));

    public override object Read(ref Utf8JsonReader reader)
    {
        if (reader.TokenType != JsonTokenType.StartArray)
            throw new JsonException("The value is not a list.");

        var shape = Of(itemType);
        // An array cannot grow, so its items are gathered in an ArrayList and copied at the end
        // into an array of the item type.
        var list = type.IsArray ? new ArrayList() : (IList)Activator.CreateInstance(type)!;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
        {
            var item = reader.TokenType == JsonTokenType.Null ? null : shape.Read(ref reader);
            if (item == null && itemType.IsValueType)
                throw new JsonException("The list of numbers contains null.");
            list.Add(item);
        }
        return type.IsArray ? ((ArrayList)list).ToArray(itemType) : list;
    }

    /// <summary>
    /// A null item is written as null, which keeps the positions of the others. An item that
    /// contains this list is left out.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, object value, List<object> outer)
    {
        var shape = Of(itemType);
        writer.WriteStartArray();
        // The removal below must match this push. An object left behind would count as a container
        // and vanish where it appears again as a sibling.
        outer.Add(value);
        foreach (var item in (IList)value)
            if (item == null)
                writer.WriteNullValue();
            else if (!IsInside(outer, item))
                shape.Write(writer, item, outer);
        outer.RemoveAt(outer.Count - 1);
        writer.WriteEndArray();
    }

    /// <remarks>Counts, because Any would skip the items after the first change.</remarks>
    public override bool FixTimes(object value, TimeLimit limit) =>
        ((IList)value).Cast<object?>().Count(item => item != null && Of(itemType).FixTimes(item, limit)) > 0;
}

internal sealed class MapShape(Type type) : JsonShape
{
    private readonly Type keyType = type.IsGenericType ? type.GetGenericArguments()[0] : typeof(object);
    private readonly Type itemType = type.IsGenericType ? type.GetGenericArguments()[1] : typeof(object);

    public override object Read(ref Utf8JsonReader reader)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException("The value is not an object.");

        var shape = Of(itemType);
        var map = (IDictionary)Activator.CreateInstance(type)!;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var name = reader.GetString()!;
            reader.Read();
            // A null entry adds no key. A repeated name overwrites the earlier value.
            if (reader.TokenType != JsonTokenType.Null)
                map[KeyOf(name)] = shape.Read(ref reader);
        }
        return map;
    }

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer)
    {
        var shape = Of(itemType);
        writer.WriteStartObject();
        outer.Add(value);
        foreach (DictionaryEntry entry in (IDictionary)value)
        {
            if (entry.Value is not { } item || IsInside(outer, item))
                continue;
            writer.WritePropertyName(Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!);
            shape.Write(writer, item, outer);
        }
        outer.RemoveAt(outer.Count - 1);
        writer.WriteEndObject();
    }

    /// <remarks>Counts, because Any would skip the items after the first change.</remarks>
    public override bool FixTimes(object value, TimeLimit limit) =>
        ((IDictionary)value).Values.Cast<object?>().Count(item => item != null && Of(itemType).FixTimes(item, limit)) > 0;

    /// <summary>
    /// Turns a property name back into a key: "7" becomes 7 for int keys, and an enum key may be a
    /// name, as Write produces it, or a number. Text that does not parse throws, and
    /// JsonUtil.FromJson turns that into a JsonException.
    /// </summary>
    private object KeyOf(string name) =>
        keyType.IsEnum ? Enum.Parse(keyType, name) : Convert.ChangeType(name, keyType, CultureInfo.InvariantCulture);
}
