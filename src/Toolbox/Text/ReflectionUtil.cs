using System.ComponentModel;
using System.Reflection;

namespace Quillmoor;

/// <summary>Finds what is only known by its name.</summary>
public static class ReflectionUtil
{
    /// <summary>The text of the member's Description attribute, if it has one.</summary>
    public static string? GetDescription(Enum value) =>
        value.GetType().GetField(value.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description;

    /// <summary>Null when no such assembly is loaded, or none of its types carries the attribute itself.</summary>
    public static List<Type>? FindTypesWithAttribute(Type attribute, string assemblyName)
    {
        var assembly = Array.Find(AppDomain.CurrentDomain.GetAssemblies(), assembly => assembly.GetName().Name == assemblyName);
        var types = assembly?.GetTypes().Where(type => type.IsDefined(attribute, inherit: false)).ToList();
        return types is { Count: > 0 } ? types : null;
    }

    /// <summary>Calls what a public static field holds; nothing happens when it is empty or missing.</summary>
    public static object? InvokeStaticDelegate(Type type, string fieldName, params object?[] args) =>
        (type.GetField(fieldName, BindingFlags.Public | BindingFlags.Static)?.GetValue(null) as Delegate)?.DynamicInvoke(args);
}
