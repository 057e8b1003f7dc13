using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quillmoor;

public static class CopyUtil
{
    private static readonly Func<object, object> CopyFields =
        typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    /// <summary>
    /// A copy of an object with all that it holds, private fields too. What it holds twice is one thing in the copy as well; callbacks, types,
    /// texts and what has to be given back to the system, such as a picture, are shared.
    /// </summary>
    public static T DeepCopy<T>(T source) => (T)Copy(source, new Dictionary<object, object>(ReferenceEqualityComparer.Instance))!;

    private static object? Copy(object? source, Dictionary<object, object> copies)
    {
        if (source is null or string or Delegate or MemberInfo or Pointer || source.GetType().IsPrimitive || IsGivenBack(source.GetType()))
            return source;
        if (copies.TryGetValue(source, out var known))
            return known;
        var copy = copies[source] = CopyFields(source);
        if (copy is Array array)
            CopyItems(array, copies);
        for (var type = copy.GetType(); type != null; type = type.BaseType)
        {
            const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            foreach (var field in type.GetFields(Own))
            {
                if (!field.FieldType.IsPrimitive && !field.FieldType.IsPointer)
                    field.SetValue(copy, Copy(field.GetValue(copy), copies));
            }
        }
        if (copy is IDictionary || copy.GetType().GetInterface(typeof(ISet<>).Name) != null)
            AddAgain((IEnumerable)copy);
        return copy;
    }

    /// <summary>Two finalizers would give the same thing back twice.</summary>
    private static bool IsGivenBack(Type type) =>
        type.GetMethod(nameof(Finalize), BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(object);

    private static void CopyItems(Array array, Dictionary<object, object> copies)
    {
        if (array.GetType().GetElementType()!.IsPrimitive || array.Length == 0)
            return;
        var place = new int[array.Rank];
        for (var i = 0; i < array.Length; i++)
        {
            var rest = i;
            for (var rank = array.Rank - 1; rank >= 0; rank--)
                (rest, place[rank]) = (rest / array.GetLength(rank), rest % array.GetLength(rank) + array.GetLowerBound(rank));
            array.SetValue(Copy(array.GetValue(place), copies), place);
        }
    }

    /// <summary>Copied keys can have other hashes, so each finds its place anew.</summary>
    private static void AddAgain(IEnumerable copy)
    {
        var collection = copy.GetType().GetInterface(typeof(ICollection<>).Name);
        if (collection?.GetProperty(nameof(IList.IsReadOnly))!.GetValue(copy) is not false)
            return;
        var items = copy.Cast<object>().ToArray();
        collection.GetMethod(nameof(IList.Clear))!.Invoke(copy, null);
        foreach (var item in items)
            collection.GetMethod(nameof(IList.Add))!.Invoke(copy, [item]);
    }
}
