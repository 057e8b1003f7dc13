using System.Runtime.Serialization;
using System.Xml;

namespace Quillmoor;

public static class CopyUtil
{
    /// <summary>
    /// Copies an object and everything that it refers to. References to the same object lead to the same copy. Mark classes with
    /// <see cref="SerializableAttribute"/>, so that private fields are copied too.
    /// </summary>
    /// <exception cref="InvalidDataContractException">.NET cannot serialise the object.</exception>
    /// <exception cref="SerializationException">The object contains a callback.</exception>
    public static T DeepCopy<T>(T source) where T : notnull
    {
        var settings = new DataContractSerializerSettings { PreserveObjectReferences = true, DataContractResolver = new AnyClass() };
        var serializer = new DataContractSerializer(source.GetType(), settings);
        using var stream = new MemoryStream();
        serializer.WriteObject(stream, source);
        stream.Position = 0;
        return (T)serializer.ReadObject(stream)!;
    }

    /// <summary>Allows fields and lists to contain objects of derived classes.</summary>
    private sealed class AnyClass : DataContractResolver
    {
        public override bool TryResolveType(
            Type type, Type? declaredType, DataContractResolver knownTypeResolver, out XmlDictionaryString? typeName, out XmlDictionaryString? typeNamespace)
        {
            var names = new XmlDictionary();
            (typeName, typeNamespace) = (names.Add("class"), names.Add(type.AssemblyQualifiedName!));
            return true;
        }

        public override Type? ResolveName(string typeName, string? typeNamespace, Type? declaredType, DataContractResolver knownTypeResolver) =>
            Type.GetType(typeNamespace!);
    }
}
