/*
 * Takes a snapshot of the loaded objects as plain values, so the memory pages can sort, group and
 * compare them without holding the objects themselves.
 */
namespace Quillmoor;

/// <summary>An object in the engine's memory.</summary>
internal readonly record struct MemorySample(string Name, string Type, long Size)
{
    /// <summary>Returns all objects of a type. Empty if the type is null.</summary>
    public static IEnumerable<MemorySample> Take(Type? type) => type == null ? [] : ResMgr.GetAllLoadedObjects()
        .Where(type.IsInstanceOfType)
        .Select(static item => new MemorySample(NameOf(item), item.GetType().Name, LoadedObjects.SizeOf(item)));

    public static string Describe(DateTimeOffset time) =>
        TimeZoneInfo.ConvertTime(time, GameRun.Current.Clock.Zone).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>
    /// A component has no name of its own here and takes that of its object. Types not listed fall
    /// back to ToString, with an empty text instead of null.
    /// </summary>
    private static string NameOf(object item) => item switch
    {
        UIObject part => part.Name,
        Component component => component.Object.Name,
        Texture texture => texture.Name,
        TextFont font => font.Name,
        TextAsset text => text.Name,
        DataAsset data => data.Name,
        _ => item.ToString() ?? "",
    };
}
