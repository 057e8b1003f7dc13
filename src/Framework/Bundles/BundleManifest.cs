namespace Quillmoor;

/// <summary>The bundles that were packed together, with all dependencies of each. Bundles without dependencies come first.</summary>
public sealed record BundleManifest(IReadOnlyDictionary<string, string[]> Bundles)
{
    /// <summary>
    /// Reads a manifest. Throws if a dependency is wrong: a bundle that depends on itself, is not listed, or has dependencies that are left out.
    /// </summary>
    public static BundleManifest Read(string json)
    {
        var bundles = JsonUtil.FromJson<Dictionary<string, string[]>>(json) ?? [];
        foreach (var (name, needed) in bundles)
        {
            if (needed == null || Array.Exists(needed, IsWrong))
                throw new FormatException($"The manifest has wrong dependencies for {name}");

            bool IsWrong(string? other) => other == null || other == name || !bundles.TryGetValue(other, out var more) || more.Except(needed).Any();
        }
        return new BundleManifest(bundles);
    }
}
