namespace Quillmoor;

/// <summary>Reads assets from the game's content. It keeps nothing; the caches are those of <see cref="ResMgr"/>.</summary>
public sealed class ResourcesLoader : SingletonMono<ResourcesLoader>, IAssetLoads
{
    private const string FontFolder = "DynamicFont/";

    protected override string GroupName => FrameRoots.Loader;

    protected override void OnCreated() => DataAsset.AddReaders(Run.Resources);

    public void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class
    {
        if (isSync)
            callback(SyncLoad<T>(path, kind));
        else
            StartRoutine(LoadLater(path, kind, callback));
    }

    public T? SyncLoad<T>(string path, LoadKind kind) where T : class
    {
        var asset = Read(path, kind, typeof(T)) as T;
        if (asset == null)
            LogUtil.LogError("[ResourcesLoader]Load Asset Is Null:" + path);
        return asset;
    }

    private IEnumerator LoadLater<T>(string path, LoadKind kind, Action<T?> callback) where T : class
    {
        yield return null;
        callback(SyncLoad<T>(path, kind));
    }

    private object? Read(string path, LoadKind kind, Type type)
    {
        var store = Run.Resources;
        return kind switch
        {
            LoadKind.Instance => store.Load<Template>(path)?.Create(),
            LoadKind.Sprite => store.Load<Template>(path)?.Sprite,
            LoadKind.Generic or LoadKind.Object when type == typeof(object) =>
                (object?)store.Load<Template>(path) ?? (object?)store.Load<TextAsset>(path) ?? store.Load<AudioClip>(path),
            LoadKind.Generic => store.Load(type, path),
            LoadKind.Font when path.StartsWith(FontFolder, StringComparison.Ordinal) => Run.UI.Fonts.Load(path[FontFolder.Length..]),
            _ => store.Load(AssetTypes.Of(kind), path),
        };
    }
}
