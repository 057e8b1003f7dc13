namespace Quillmoor;

/// <summary>Loads lists of assets ahead of use into the cache, a few a frame.</summary>
public sealed class LoadPipelineMgr : BaseMgr<LoadPipelineMgr>
{
    private readonly Dictionary<int, AssetLoader> loaders = [];
    private object? underWay;

    /// <summary>The id of the list that was started last.</summary>
    public int CurrentPreLoadId { get; private set; }

    /// <summary>Loads a list through its owner's loader; the assets stay until <see cref="UnloadPreLoad"/>.</summary>
    public void PreLoad(int id, AssetLoader loader, IReadOnlyDictionary<string, LoadKind>? list, Action<int, int> onProgress, Action onDone)
    {
        if (underWay != null)
        {
            LogUtil.LogError("[LoadPipelineMgr]Error:PreLoading Now");
            return;
        }
        if (loaders.ContainsKey(id))
        {
            LogUtil.LogError("[LoadPipelineMgr]Error:Repeat PreLoad " + id);
            return;
        }
        LogUtil.Log("[LoadPipelineMgr]PreLoad: " + id);
        var preLoad = new object();
        if (list is { Count: > 0 })
        {
            CurrentPreLoadId = id;
            underWay = preLoad;
            loaders[id] = loader;
        }
        LoadAll(list, loader, onProgress, () =>
        {
            LogUtil.Log("[LoadPipelineMgr]AllPreLoadComplete: " + CurrentPreLoadId);
            underWay = null;
            onDone();
        }, () => underWay == preLoad);
    }

    /// <summary>A list that is still loading ends here, and its owner hears no more of it.</summary>
    public void UnloadPreLoad(int id)
    {
        if (!loaders.Remove(id, out var loader))
            return;
        if (id == CurrentPreLoadId)
            underWay = null;
        loader.UnloadLoadedAssets();
        loader.ClearLoadedPaths();
    }

    public void LoadPermanentAssets(IReadOnlyDictionary<string, LoadKind> list, Action onDone)
    {
        LogUtil.Log("[LoadPipelineMgr]LoadPermanentAssets");
        LoadAll(list, ResMgr.Instance.SharedLoader, static (_, _) => { }, () =>
        {
            LogUtil.Log("[LoadPipelineMgr]AllLoadPermanentComplete");
            onDone();
        }, static () => true);
    }

    public override void Dispose()
    {
        base.Dispose();
        loaders.Clear();
    }

    private static void LoadAll(
        IReadOnlyDictionary<string, LoadKind>? list, AssetLoader loader, Action<int, int> onProgress, Action onDone, Func<bool> isWanted)
    {
        if (list is { Count: > 0 })
            CoroutineMgr.Instance.StartRoutine(LoadInBatches(list, loader, onProgress, onDone, isWanted));
        else
            onDone();
    }

    private static IEnumerator LoadInBatches(
        IReadOnlyDictionary<string, LoadKind> list, AssetLoader loader, Action<int, int> onProgress, Action onDone, Func<bool> isWanted)
    {
        var issued = 0;
        var loaded = 0;
        foreach (var (path, kind) in list)
        {
            if (issued++ % RuntimeUtil.PreLoadBatch == 0)
                yield return WaitCache.EndOfFrame;
            if (!isWanted())
                yield break;
            loader.LoadTypeAsset(path, kind, asset =>
            {
                if (!isWanted())
                    return;
                ResMgr.Instance.AddCache(path, asset);
                loaded++;
                GameRun.Current.Guard(() => onProgress(loaded, list.Count), nameof(LoadPipelineMgr));
                if (loaded == list.Count)
                    onDone();
            });
        }
    }
}
