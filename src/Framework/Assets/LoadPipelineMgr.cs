namespace Quillmoor;

/// <summary>Preloads lists of assets into the cache, a few in each frame.</summary>
public sealed class LoadPipelineMgr : BaseMgr<LoadPipelineMgr>
{
    private readonly Dictionary<int, AssetLoader> loaders = [];
    private Job? underWay;

    /// <summary>The id of the last list that was started.</summary>
    public int CurrentPreLoadId { get; private set; }

    /// <summary>Preloads a list of assets. They stay in the cache until <see cref="UnloadPreLoad"/>.</summary>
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
        var job = new Job(list ?? new Dictionary<string, LoadKind>(), loader, onProgress, () =>
        {
            LogUtil.Log("[LoadPipelineMgr]AllPreLoadComplete: " + CurrentPreLoadId);
            underWay = null;
            onDone();
        });
        if (job.List.Count > 0)
        {
            CurrentPreLoadId = id;
            underWay = job;
            loaders[id] = loader;
        }
        LoadAll(job);
    }

    /// <summary>Unloads a list. If it is still loading, loading stops and the callback does not run.</summary>
    public void UnloadPreLoad(int id)
    {
        if (!loaders.Remove(id, out var loader))
            return;
        if (id == CurrentPreLoadId && underWay != null)
        {
            underWay.IsDropped = true;
            underWay = null;
        }
        loader.UnloadLoadedAssets();
        loader.ClearLoadedPaths();
    }

    public void LoadPermanentAssets(IReadOnlyDictionary<string, LoadKind> list, Action onDone)
    {
        LogUtil.Log("[LoadPipelineMgr]LoadPermanentAssets");
        LoadAll(new Job(list, ResMgr.Instance.SharedLoader, static (_, _) => { }, () =>
        {
            LogUtil.Log("[LoadPipelineMgr]AllLoadPermanentComplete");
            onDone();
        }));
    }

    public override void Dispose()
    {
        base.Dispose();
        loaders.Clear();
    }

    private static void LoadAll(Job job)
    {
        if (job.List.Count > 0)
            CoroutineMgr.Instance.StartRoutine(LoadInBatches(job));
        else
            job.OnDone();
    }

    private static IEnumerator LoadInBatches(Job job)
    {
        var issued = 0;
        var loaded = 0;
        foreach (var (path, kind) in job.List)
        {
            if (issued++ % RuntimeUtil.PreLoadBatch == 0)
                yield return WaitCache.EndOfFrame;
            if (job.IsDropped)
                yield break;
            job.Loader.LoadTypeAsset(path, kind, asset =>
            {
                if (job.IsDropped)
                    return;
                ResMgr.Instance.AddCache(path, asset);
                loaded++;
                GameRun.Current.Guard(() => job.OnProgress(loaded, job.List.Count), nameof(LoadPipelineMgr));
                if (loaded == job.List.Count)
                    job.OnDone();
            });
        }
    }

    private sealed record Job(IReadOnlyDictionary<string, LoadKind> List, AssetLoader Loader, Action<int, int> OnProgress, Action OnDone)
    {
        public bool IsDropped { get; set; }
    }
}
