namespace Quillmoor;

/// <summary>All bundles that were packed together, each with all others that it needs; those that need nothing come first.</summary>
public sealed record BundleManifest(IReadOnlyDictionary<string, string[]> Bundles)
{
    /// <summary>Throws when a bundle needs one that is not listed, or one that needs it in turn.</summary>
    public static BundleManifest Read(string json)
    {
        var bundles = JsonUtil.FromJson<Dictionary<string, string[]>>(json) ?? [];
        foreach (var (name, needed) in bundles)
        {
            if (Array.Find(needed, other => !bundles.TryGetValue(other, out var back) || back.Contains(name)) is { } wrong)
                throw new FormatException($"{name} cannot need {wrong}");
        }
        return new BundleManifest(bundles);
    }
}
