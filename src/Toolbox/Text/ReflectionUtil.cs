using System.ComponentModel;
using System.Reflection;

namespace Quillmoor;

/// <summary>Finds types and members by name or attribute.</summary>
public static class ReflectionUtil
{
    /// <summary>Returns the text of the `Description` attribute, or null.</summary>
    public static string? GetDescription(Enum value) =>
        value.GetType().GetField(value.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description;

    /// <summary>
    /// Returns all types with an attribute. Returns null if there are none or the assembly is not loaded. Inherited attributes do not count.
    /// </summary>
    public static List<Type>? FindTypesWithAttribute(Type attribute, string assemblyName)
    {
        var assembly = Array.Find(AppDomain.CurrentDomain.GetAssemblies(), assembly => assembly.GetName().Name == assemblyName);
        var types = assembly?.GetTypes().Where(type => type.IsDefined(attribute, inherit: false)).ToList();
        return types is { Count: > 0 } ? types : null;
    }

    /// <summary>Calls the delegate in a public static field. Returns null if the field is missing or empty.</summary>
    public static object? InvokeStaticDelegate(Type type, string fieldName, params object?[] args) =>
        (type.GetField(fieldName, BindingFlags.Public | BindingFlags.Static)?.GetValue(null) as Delegate)?.DynamicInvoke(args);
}
