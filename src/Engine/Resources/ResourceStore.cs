namespace Quillmoor.Engine;

/// <summary>A text or binary file.</summary>
public sealed record TextAsset(string Name, byte[] Bytes)
{
    private string? text;

    public string Text => text ??= System.Text.Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');
}

/// <summary>Loads assets by their path without extension: "Sprite/Block/star_1". Bundles take precedence over the content folder.</summary>
public sealed class ResourceStore : IDisposable
{
    private static readonly string[] PictureEndings = [".skp", ".png", ".jpg", ".webp"];

    private readonly GameRun run;
    private readonly Dictionary<Type, (string[] Endings, Func<ResourceFile, object?> Read)> readers = [];
    private readonly ResourceIndex own = new();
    private readonly ResourceIndex bundled = new();
    private readonly HashSet<ResourceBundle> bundles = [];

    internal ResourceStore(GameRun run, string folder)
    {
        this.run = run;
        Folder = Path.GetFullPath(folder);
        if (!Directory.Exists(Folder))
        {
            run.Log.Error($"[Resources]there is no content in {Folder}");
        }
        else
        {
            foreach (var file in Directory.EnumerateFiles(Folder, "*", new EnumerationOptions { RecurseSubdirectories = true }))
                own.Add(new ResourceFile(Path.GetRelativePath(Folder, file).Replace('\\', '/'), file));
        }
        Register(static file => new TextAsset(file.Path, file.ReadBytes()), ".json", ".txt", ".bytes", ".xml", ".csv");
        Register(ReadTexture, PictureEndings);
        Register(ReadTemplate, [".xml", .. PictureEndings]);
        Register(ReadSound, ".wav", ".ogg");
        Register(ReadFont, ".ttf", ".otf");
    }

    public string Folder { get; }

    /// <summary>Loaded assets that are still in use.</summary>
    internal LoadedObjects Loaded { get; } = new();

    /// <summary>
    /// Registers a reader for a type of assets. If a path exists with several extensions, the first one in the list wins. Exceptions of the reader
    /// are logged.
    /// </summary>
    public void Register<T>(Func<ResourceFile, T?> read, params string[] endings) where T : class => readers[typeof(T)] = (endings, read);

    /// <summary>Adds the assets of a bundle. They replace assets with the same path.</summary>
    public void Add(ResourceBundle bundle)
    {
        if (!bundles.Add(bundle))
            return;
        foreach (var file in bundle.Files)
            bundled.Add(file);
    }

    public void Remove(ResourceBundle bundle)
    {
        if (!bundles.Remove(bundle))
            return;
        foreach (var file in bundle.Files)
            bundled.Remove(file);
    }

    /// <summary>Returns the file with this path and one of the extensions, or null.</summary>
    public ResourceFile? Find(string path, params ReadOnlySpan<string> endings) => bundled.Find(path, endings) ?? own.Find(path, endings);

    /// <summary>Returns all files whose path begins with this text.</summary>
    public IEnumerable<ResourceFile> List(string folder) => bundled.All.Concat(own.All)
        .Where(file => file.Path.StartsWith(folder, StringComparison.Ordinal))
        .DistinctBy(static file => (file.Path, file.Ending));

    /// <summary>Loads an asset. It is not cached here: the game decides how long it keeps an asset.</summary>
    public T? Load<T>(string path) where T : class => (T?)Load(typeof(T), path);

    public object? Load(Type type, string path) => Find(path, EndingsOf(type)) is { } file ? Read(type, file) : null;

    public void Dispose() => readers.Clear();

    internal string[] EndingsOf(Type type) => readers.TryGetValue(type, out var reader) ? reader.Endings : [];

    internal object? Read(Type type, ResourceFile file)
    {
        try
        {
            var asset = readers[type].Read(file);
            if (asset != null)
                Loaded.Add(asset);
            return asset;
        }
        catch (Exception e)
        {
            run.Log.Error($"[Resources]{file.Path} cannot be read: {e.Message}");
            return null;
        }
    }

    private static AudioClip ReadSound(ResourceFile file) => file.EndsWith(".wav")
        ? AudioClip.ReadWave(file.Path, file.ReadBytes())
        : AudioClip.ReadVorbis(file.Path, file.Open());

    private static TextFont? ReadFont(ResourceFile file) =>
        SKTypeface.FromData(file.ReadData()) is { } typeface ? new TextFont(file.Name, typeface) : null;

    private Template? ReadTemplate(ResourceFile file)
    {
        if (file.EndsWith(".xml"))
            return TemplateFile.Read(file, this);
        return ReadTexture(file) is { } picture ? new PictureTemplate(file.Name, picture) : null;
    }

    private Texture ReadTexture(ResourceFile file) =>
        (file.EndsWith(".skp") ? (Texture?)VectorTexture.Read(run, file) : ImageTexture.Decode(file.Path, file.ReadBytes()))
        ?? throw new FormatException("the file contains no image");
}
