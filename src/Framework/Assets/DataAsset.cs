namespace Quillmoor;

/// <summary>Kinds of asset that the engine keeps as plain named data.</summary>
public abstract record DataAsset(string Name);

public sealed record Material(string Name) : DataAsset(Name);

public sealed record Shader(string Name) : DataAsset(Name);

public sealed record VideoClip(string Name) : DataAsset(Name);

public sealed record AnimatorController(string Name) : DataAsset(Name);
