/*
 * Turns a path and a LoadKind into an asset from Run.Resources. Load either answers at once or
 * starts a routine that answers later. Both ways go through SyncLoad, which calls Read and logs an
 * error when nothing fits. The callback then still runs, with null, so callers must handle that.
 */
namespace Quillmoor;

/// <summary>Reads assets from the game's content. It keeps nothing; the caches are those of <see cref="ResMgr"/>.</summary>
public sealed class ResourcesLoader : SingletonMono<ResourcesLoader>, IAssetLoads
{
    protected override string GroupName => FrameRoots.Loader;

    public void Load<T>(string path, LoadKind kind, Action<T?> callback, bool isSync = false) where T : class
    {
        if (isSync)
            callback(SyncLoad<T>(path, kind));
        else
            StartRoutine(LoadLater(path, kind, callback));
    }

    public T? SyncLoad<T>(string path, LoadKind kind) where T : class
    {
        // An asset of another type than T becomes null here and is reported like a missing one.
        var asset = Read(path, kind) as T;
        if (asset == null)
            LogUtil.LogError("[ResourcesLoader]Load Asset Is Null:" + path);
        return asset;
    }

    private IEnumerator LoadLater<T>(string path, LoadKind kind, Action<T?> callback) where T : class
    {
        // Lets Load return before the asset is read and the callback runs.
        yield return null;
        callback(SyncLoad<T>(path, kind));
    }

    private object? Read(string path, LoadKind kind)
    {
        var store = Run.Resources;
        // Instance creates an object from the template, while Template gives the template itself.
        // A kind without its own case tries template, text and audio in turn and takes the first
        // one found.
        return kind switch
        {
            LoadKind.Template => store.Load<Template>(path),
            LoadKind.Instance => store.Load<Template>(path)?.Create(),
            LoadKind.Sprite => store.Load<Template>(path)?.Sprite,
            LoadKind.Texture => store.Load<Texture>(path),
            LoadKind.Audio => store.Load<AudioClip>(path),
            LoadKind.Text => store.Load<TextAsset>(path),
            LoadKind.Font => store.Load<TextFont>(path),
            LoadKind.Material => store.Load<Material>(path),
            LoadKind.Shader => store.Load<Shader>(path),
            LoadKind.Video => store.Load<VideoClip>(path),
            LoadKind.AnimatorController => store.Load<AnimatorController>(path),
            LoadKind.DataAsset => store.Load<DataAsset>(path),
            _ => (object?)store.Load<Template>(path) ?? (object?)store.Load<TextAsset>(path) ?? store.Load<AudioClip>(path),
        };
    }
}
