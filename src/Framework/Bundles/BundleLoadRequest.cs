namespace Quillmoor;

/// <summary>A load request that waits for its bundle.</summary>
internal sealed record BundleLoadRequest(string AssetName, LoadKind Kind, Type Type, Action<object?> Deliver);
