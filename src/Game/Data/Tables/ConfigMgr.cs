namespace Quillmoor;

/// <summary>Loads the tables: the built-in ones at the start, and those that the server can replace after the login.</summary>
public sealed class ConfigMgr : BaseMgr<ConfigMgr>
{
    private readonly OrderedDictionary<string, BaseVOModel> models = [];

    public bool IsLocalConfigStarted { get; private set; }

    public bool IsClientConfigStarted { get; private set; }

    /// <summary>True if a table was found in no document.</summary>
    public bool HasLostTables { get; internal set; }

    public override void Init()
    {
        base.Init();
        StartLocalConfig();
        if (AppConst.Instance.LocalConfig)
            StartClientConfig();
    }

    /// <summary>Registers a table. The first one of each name is used.</summary>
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
