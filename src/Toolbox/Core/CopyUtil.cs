using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quillmoor;

public static class CopyUtil
{
    /// <summary>
    /// Copies an object and everything that it refers to, including private fields. References to the same object lead to the same copy.
    /// Callbacks, types, texts and objects with a finalizer, such as textures, are shared.
    /// </summary>
    /// <exception cref="NotSupportedException">The object refers to the scene or the UI of a running game.</exception>
    public static T DeepCopy<T>(T source) => (T)new Copier().CopyAll(source)!;

    private sealed class Copier
    {
        private static readonly Func<object, object> CopyFields =
            typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

        private readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

        /// <summary>The copies in the order in which they were made.</summary>
        private readonly List<object> made = [];

        /// <summary>Uses a list instead of recursion, because a long linked list would overflow the stack.</summary>
        public object? CopyAll(object? source)
        {
            var copy = Copy(source);
            for (var i = 0; i < made.Count; i++)
                CopyContent(made[i]);
            for (var i = made.Count - 1; i >= 0; i--)
                Rehash(made[i]);
            return copy;
        }

        private object? Copy(object? source)
        {
            if (source is null or string or Delegate or MemberInfo or Pointer || source.GetType().IsPrimitive)
                return source;
            if (source is GameRun or SceneObject or Component or UIObject)
                throw new NotSupportedException($"{source.GetType().Name} belongs to a running game and cannot be copied");
            if (HasFinalizer(source.GetType()))
                return source;
            if (copies.TryGetValue(source, out var known))
                return known;
            var copy = CopyFields(source);
            if (copy is ValueType)
            {
                CopyContent(copy);
                return copy;
            }
            made.Add(copy);
            return copies[source] = copy;
        }

        private void CopyContent(object copy)
        {
            if (copy is Array array)
                CopyItems(array);
            for (var type = copy.GetType(); type != null; type = type.BaseType)
            {
                const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
                foreach (var field in type.GetFields(Own))
                {
                    if (!field.FieldType.IsPrimitive && !field.FieldType.IsPointer)
                        field.SetValue(copy, Copy(field.GetValue(copy)));
                }
            }
        }

        private void CopyItems(Array array)
        {
            if (array.GetType().GetElementType()!.IsPrimitive || array.Length == 0)
                return;
            var index = new int[array.Rank];
            for (var i = 0; i < array.Length; i++)
            {
                var rest = i;
                for (var rank = array.Rank - 1; rank >= 0; rank--)
                    (rest, index[rank]) = (rest / array.GetLength(rank), rest % array.GetLength(rank) + array.GetLowerBound(rank));
                array.SetValue(Copy(array.GetValue(index)), index);
            }
        }

        /// <summary>
        /// Returns true if objects of the type have a finalizer. They are not copied, because a second finalizer would release the same resource
        /// again.
        /// </summary>
        private static bool HasFinalizer(Type type) =>
            type.GetMethod(nameof(Finalize), BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(object);

        /// <summary>Adds all items of a dictionary or set again, because copied keys can have other hash codes.</summary>
        private static void Rehash(object copy)
        {
            if (copy is IDictionary { IsReadOnly: false } map)
            {
                var entries = new List<DictionaryEntry>();
                foreach (DictionaryEntry entry in map)
                    entries.Add(entry);
                map.Clear();
                entries.ForEach(entry => map.Add(entry.Key, entry.Value));
            }
            else if (copy.GetType().GetInterface(typeof(ISet<>).Name) is { } set)
            {
                var collection = typeof(ICollection<>).MakeGenericType(set.GetGenericArguments());
                if (collection.GetProperty(nameof(IList.IsReadOnly))!.GetValue(copy) is true)
                    return;
                var items = ((IEnumerable)copy).Cast<object>().ToArray();
                collection.GetMethod(nameof(IList.Clear))!.Invoke(copy, null);
                foreach (var item in items)
                    collection.GetMethod(nameof(IList.Add))!.Invoke(copy, [item]);
            }
        }
    }
}
