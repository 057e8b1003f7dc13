namespace Quillmoor;

/// <summary>One object that the engine holds.</summary>
internal readonly record struct MemorySample(string Name, string Type, long Size)
{
    /// <summary>All objects of a class; none without one.</summary>
    public static IEnumerable<MemorySample> Take(Type? type) => type == null ? [] : ResMgr.GetAllLoadedObjects()
        .Where(type.IsInstanceOfType)
        .Select(static item => new MemorySample(NameOf(item), item.GetType().Name, LoadedObjects.SizeOf(item)));

    public static string Describe(DateTimeOffset time) =>
        TimeZoneInfo.ConvertTime(time, GameRun.Current.Clock.Zone).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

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
