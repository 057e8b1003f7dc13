namespace Quillmoor;

/// <summary>An asset type that the engine does not read. Its assets have only a name.</summary>
public record DataAsset(string Name)
{
    /// <summary>Registers these asset types with their file extensions.</summary>
    internal static void AddReaders(ResourceStore store)
    {
        Add(static name => new DataAsset(name), ".json");
        Add(static name => new Material(name), ".material");
        Add(static name => new Shader(name), ".sksl");
        Add(static name => new VideoClip(name), ".mp4", ".webm");
        Add(static name => new AnimatorController(name), ".xml");

        void Add<T>(Func<string, T> make, params string[] endings) where T : DataAsset =>
            store.Register(file => make(file.Path), endings);
    }
}

public sealed record Material(string Name) : DataAsset(Name);

public sealed record Shader(string Name) : DataAsset(Name);

public sealed record VideoClip(string Name) : DataAsset(Name);

/// <summary>A template with animation clips.</summary>
public sealed record AnimatorController(string Name) : DataAsset(Name);
