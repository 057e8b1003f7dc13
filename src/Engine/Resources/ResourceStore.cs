namespace Quillmoor.Engine;

/// <summary>A text or any other bytes.</summary>
public sealed record TextAsset(string Name, byte[] Bytes)
{
    private string? text;

    public string Text => text ??= System.Text.Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');
}

/// <summary>A load that ends in a later frame.</summary>
public sealed class LoadRequest<T> : IPending where T : class
{
    public bool IsDone { get; internal set; }

    /// <summary>What was loaded; null when there is nothing of that kind at the path.</summary>
    public T? Asset { get; internal set; }
}

/// <summary>Files of the content folder by path without ending: "Sprite/Block/star_1".</summary>
public sealed class ResourceStore : IDisposable
{
    private readonly GameRun run;
    private readonly Dictionary<Type, Func<string, object?>> readers = [];
    private readonly Dictionary<string, List<string>> files = new(StringComparer.Ordinal);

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
            {
                var path = Path.GetRelativePath(Folder, file).Replace('\\', '/');
                var key = Path.ChangeExtension(path, null);
                if (!files.TryGetValue(key, out var same))
                    files[key] = same = [];
                same.Add(path);
            }
        }
        Register(path => Find(path, ".json", ".txt", ".bytes", ".xml", ".csv") is { } file ? new TextAsset(path, File.ReadAllBytes(file)) : null);
        Register(ReadTexture);
        Register(ReadTemplate);
        Register(ReadSound);
    }

    public string Folder { get; }

    /// <summary>Says how assets of a kind are read. A reader gives null when there is none at the path; what it throws is logged.</summary>
    public void Register<T>(Func<string, T?> read) where T : class => readers[typeof(T)] = read;

    /// <summary>The file of a path with one of the endings, or null.</summary>
    public string? Find(string path, params string[] endings)
    {
        if (!files.TryGetValue(path, out var same))
            return null;
        foreach (var ending in endings)
        {
            if (same.Find(file => file.EndsWith(ending, StringComparison.OrdinalIgnoreCase)) is { } found)
                return Path.Combine(Folder, found);
        }
        return null;
    }

    /// <summary>Files below a folder of the content, as paths with their endings.</summary>
    public IEnumerable<string> List(string folder) =>
        files.Values.SelectMany(static same => same).Where(file => file.StartsWith(folder, StringComparison.Ordinal));

    /// <summary>Loads at once. Nothing is kept here; the game's caches decide how long an asset lives.</summary>
    public T? Load<T>(string path) where T : class => (T?)Load(typeof(T), path);

    public object? Load(Type type, string path)
    {
        if (!readers.TryGetValue(type, out var read))
            return null;
        try
        {
            return read(path);
        }
        catch (Exception e)
        {
            run.Log.Error($"[Resources]{path} cannot be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Loads at the start of the next frame.</summary>
    public LoadRequest<T> LoadLater<T>(string path) where T : class
    {
        var request = new LoadRequest<T>();
        run.MainThread.Post(() =>
        {
            request.Asset = Load<T>(path);
            request.IsDone = true;
        });
        return request;
    }

    public void Dispose() => readers.Clear();

    private Template? ReadTemplate(string path)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        if (Find(path, ".xml") is { } file)
            return new TemplateFile(name, file, this);
        return Load<Texture>(path) is { } picture ? new PictureTemplate(name, picture) : null;
    }

    private AudioClip? ReadSound(string path)
    {
        if (Find(path, ".wav") is { } wave)
            return AudioClip.ReadWave(path, File.ReadAllBytes(wave));
        return Find(path, ".ogg") is { } music ? AudioClip.ReadVorbis(path, music) : null;
    }

    private Texture? ReadTexture(string path)
    {
        Texture? picture;
        if (Find(path, ".skp") is { } drawing)
            picture = VectorTexture.Read(run, path, drawing);
        else if (Find(path, ".png", ".jpg", ".webp") is { } image)
            picture = ImageTexture.Decode(path, File.ReadAllBytes(image));
        else
            return null;
        return picture ?? throw new FormatException("there is no picture in it");
    }
}
