using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quillmoor.Protocol;

/// <summary>
/// An object with its public members. Members with <see cref="JsonIgnoreAttribute"/> are skipped. Null values are neither written nor read,
/// so that a member keeps the value from the constructor.
/// </summary>
internal sealed class RecordShape(Type type) : JsonShape
{
    private readonly Member[] members = FindMembers(type);
    private readonly bool hasPlainConstructor = type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null;

    public override object Read(ref Utf8JsonReader reader)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException($"The value is not of the type {type.Name}.");

        // A type without a parameterless constructor is created uninitialised. Its members are set below.
        var record = hasPlainConstructor ? Activator.CreateInstance(type)! : RuntimeHelpers.GetUninitializedObject(type);
        var next = 0;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var member = Find(ref reader, ref next);
            reader.Read();
            if (member == null)
                reader.Skip();
            else if (reader.TokenType != JsonTokenType.Null && ReadMember(ref reader, record, member) is { } value)
                member.Set(record, value);
        }
        return record;
    }

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer)
    {
        // Includes the members of a derived class.
        if (value.GetType() != type)
        {
            Of(value.GetType()).Write(writer, value, outer);
            return;
        }
        writer.WriteStartObject();
        outer.Add(value);
        foreach (var member in members)
        {
            if (member.Get(value) is not { } item || IsInside(outer, item))
                continue;
            writer.WritePropertyName(member.Name);
            member.Shape.Write(writer, item, outer);
        }
        outer.RemoveAt(outer.Count - 1);
        writer.WriteEndObject();
    }

    /// <summary>Replaces start times that exceed the limit by the present time. Returns the names of the members that have changed.</summary>
    public IEnumerable<string> FixMembers(object record, TimeLimit limit) =>
        members.Where(member => member.FixTimes(record, limit)).Select(member => member.Name.Value);

    public override bool FixTimes(object value, TimeLimit limit) => FixMembers(value, limit).Count() > 0;

    private static object? ReadMember(ref Utf8JsonReader reader, object record, Member member) => record is SalvagedRecord salvaged
        ? salvaged.Read(member.Name.Value, JsonElement.ParseValue(ref reader), member.Type)
        : member.Shape.Read(ref reader);

    /// <summary>Returns the member with the current name, or null. Starts behind the last match, because most texts keep the declared order.</summary>
    private Member? Find(ref Utf8JsonReader reader, ref int next)
    {
        for (var i = 0; i < members.Length; i++, next++)
        {
            if (next >= members.Length)
                next = 0;
            if (reader.ValueTextEquals(members[next].Name.EncodedUtf8Bytes))
                return members[next++];
        }
        return null;
    }

    private static Member[] FindMembers(Type type)
    {
        const BindingFlags Flags = BindingFlags.Public | BindingFlags.Instance;
        var fields = type.GetFields(Flags)
            .Where(field => !field.FieldType.IsAssignableTo(typeof(Delegate)) && !field.IsDefined(typeof(JsonIgnoreAttribute)))
            .Select(field => new Member(field, field.FieldType, field.GetValue, field.SetValue));
        var properties = type.GetProperties(Flags)
            .Where(property => property.CanRead && property.GetIndexParameters().Length == 0 && !property.IsDefined(typeof(JsonIgnoreAttribute)))
            .Select(property => new Member(property, property.PropertyType, property.GetValue, property.CanWrite ? property.SetValue : static (_, _) => { }));
        return [.. fields, .. properties];
    }

    private sealed class Member(MemberInfo info, Type type, Func<object, object?> get, Action<object, object?> set)
    {
        private readonly bool isFixed = !info.IsDefined(typeof(MayBeInFutureAttribute));
        private JsonShape? shape;

        public Type Type { get; } = type;
        public JsonEncodedText Name { get; } = JsonEncodedText.Encode(info.Name, JsonUtil.Encoder);
        public Func<object, object?> Get { get; } = get;
        public Action<object, object?> Set { get; } = set;

        /// <summary>Reads and writes the member's value. Created on first use, because a type can contain members of the same type.</summary>
        public JsonShape Shape => shape ??= Of(Type);

        public bool FixTimes(object record, TimeLimit limit)
        {
            if (!isFixed || Get(record) is not { } value)
                return false;
            if (value is not long time)
                return Shape.FixTimes(value, limit);
            if (time <= limit.Now + limit.Tolerance)
                return false;
            Set(record, limit.Now);
            return true;
        }
    }
}
