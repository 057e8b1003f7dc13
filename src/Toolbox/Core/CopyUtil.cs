using System.Runtime.Serialization;

namespace Quillmoor;

public static class CopyUtil
{
    /// <summary>
    /// Copies an object and everything that it refers to. References to the same object lead to the same copy. Mark classes with
    /// <see cref="SerializableAttribute"/>, so that private fields are copied too.
    /// </summary>
    /// <exception cref="InvalidDataContractException">.NET cannot serialise the object.</exception>
    public static T DeepCopy<T>(T source) where T : notnull
    {
        var serializer = new DataContractSerializer(source.GetType(), new DataContractSerializerSettings { PreserveObjectReferences = true });
        using var stream = new MemoryStream();
        serializer.WriteObject(stream, source);
        stream.Position = 0;
        return (T)serializer.ReadObject(stream)!;
    }
}
