namespace Quillmoor;

/// <summary>Loads the tables: at the start those that are always built in, after the login those that the server may replace.</summary>
public sealed class ConfigMgr : BaseMgr<ConfigMgr>
{
    private readonly OrderedDictionary<string, BaseVOModel> models = [];

    public bool IsLocalConfigStarted { get; private set; }

    public bool IsClientConfigStarted { get; private set; }

    /// <summary>There is a table that no document has.</summary>
    public bool HasLostTables { get; internal set; }

    public override void Init()
    {
        base.Init();
        StartLocalConfig();
        if (AppConst.Instance.LocalConfig)
            StartClientConfig();
    }

    /// <summary>The first table of a name stays.</summary>
    public void RegisterVOModel(string name, BaseVOModel model) => models.TryAdd(name, model);

    public void StartClientConfig()
    {
        IsClientConfigStarted = true;
        LogUtil.LogFormat("[ConfigMgr]ClientConfigInternalVersion: {0} | ClientConfigServerVersion: {1}",
            AppConst.Instance.ConfigVersion, AppConst.Instance.WssConfigName);
        Parse("Client", isLocal: false);
        ModuleMgr.Instance.AllModuleReadData();
        AppDispatcher.Instance.Dispatch(AppMsg.ClientConfigParsed);
    }

    public override void Dispose()
    {
        foreach (var model in models.Values)
            model.Dispose();
        models.Clear();
        base.Dispose();
    }

    protected override void Create()
    {
        base.Create();
        foreach (var model in TableModels.All)
            RegisterVOModel(model().VOName, model());
    }

    private void StartLocalConfig()
    {
        IsLocalConfigStarted = true;
        Parse("Local", isLocal: true);
        AppDispatcher.Instance.Dispatch(AppMsg.LocalConfigParsed);
    }

    private void Parse(string kind, bool isLocal)
    {
        var tables = models.Values.Where(model => model.IsLocal == isLocal).ToList();
        LogUtil.LogFormat("[ConfigMgr]" + kind + " Config Total Count:{0}", tables.Count);
        var parser = new JsonConfigParser(isLocal);
        foreach (var table in tables)
            table.Parse(parser);
        parser.Release(kind);
        LogUtil.Log("[ConfigMgr]" + kind + " Config Parse End");
    }
}
