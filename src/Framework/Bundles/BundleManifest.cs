namespace Quillmoor;

/// <summary>All bundles that were packed together, each with all others that it needs; those that need nothing come first.</summary>
public sealed record BundleManifest(IReadOnlyDictionary<string, string[]> Bundles)
{
    /// <summary>Throws when a bundle needs itself, one that is not listed, or one whose own needs are left out.</summary>
    public static BundleManifest Read(string json)
    {
        var bundles = JsonUtil.FromJson<Dictionary<string, string[]>>(json) ?? [];
        foreach (var (name, needed) in bundles)
        {
            if (needed == null || Array.Exists(needed, IsWrong))
                throw new FormatException($"{name} names wrong bundles that it needs");

            bool IsWrong(string? other) => other == null || other == name || !bundles.TryGetValue(other, out var more) || more.Except(needed).Any();
        }
        return new BundleManifest(bundles);
    }
}
