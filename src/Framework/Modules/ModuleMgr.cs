namespace Quillmoor;

/// <summary>Contains all models, controllers and screen classes by name, and takes them through their phases.</summary>
public sealed class ModuleMgr : BaseMgr<ModuleMgr>
{
    private readonly Registered<BaseModel> models = new("[ModuleMgr]No Have This Model ");
    private readonly Registered<Type> uiTypes = new("[ModuleMgr] No Have this UI ");
    private readonly Registered<BaseCtrl> ctrls = new("[ModuleMgr]No Have This Ctrl ");
    private readonly Registered<BaseUICtrl> uiCtrls = new("[ModuleMgr]No Have This UICtrl ");

    private IEnumerable<BaseCtrl> AllCtrls => ctrls.Items.Concat(uiCtrls.Items);

    private IEnumerable<BaseModule> AllModules => models.Items.Concat<BaseModule>(AllCtrls);

    public void RegisterModel(string name, BaseModel model)
    {
        model.Name = name;
        models.Set(name, model);
    }

    public void RegisterUI(string name, Type screenType) => uiTypes.Set(name, screenType);

    public void RegisterCtrl(string name, BaseCtrl ctrl)
    {
        ctrl.Name = name;
        ctrls.Set(name, ctrl);
    }

    public void RegisterUICtrl(string name, BaseUICtrl uiCtrl)
    {
        uiCtrl.Name = name;
        uiCtrls.Set(name, uiCtrl);
    }

    public BaseModel? GetModel(string name) => models.Get(name);

    /// <summary>Returns the model that is registered with the name of its class.</summary>
    public T GetModel<T>() where T : BaseModel => (T)GetModel(typeof(T).Name)!;

    public Type? GetUIType(string name) => uiTypes.Get(name);

    public BaseCtrl? GetCtrl(string name) => ctrls.Get(name);

    /// <summary>Returns the controller that is registered with the name of its class.</summary>
    public T GetCtrl<T>() where T : BaseCtrl => (T)GetCtrl(typeof(T).Name)!;

    public BaseUICtrl? GetUICtrl(string name) => uiCtrls.Get(name);

    public override void Init()
    {
        base.Init();
        Each(models.Items, static model => model.PreInit());
        Each(AllCtrls, static ctrl =>
        {
            ctrl.Enabled &= !AppConst.Instance.SkipModules.Contains(ctrl.Name);
            ctrl.PreInit();
        });
        Each(AllModules, static module => module.Init());
        LogUtil.Log("[ModuleMgr]InitModule");
    }

    public void StartUpAllModule()
    {
        Each(AllModules, static module => module.StartUp());
        LogUtil.Log("[ModuleMgr]StartUpAllModule");
    }

    /// <summary>Calls `ReadData` on all modules, after the tables are loaded.</summary>
    public void AllModuleReadData()
    {
        Each(AllModules, static module => module.ReadData());
        LogUtil.Log("[ModuleMgr]AllModuleReadData");
    }

    /// <summary>Calls `GameStart` on all modules, after loading and before the lobby is shown.</summary>
    public void AllModuleGameStart()
    {
        Each(AllModules, static module => module.GameStart());
        LogUtil.Log("[ModuleMgr]AllModuleGameStart");
    }

    public void ResetModel(string name) => GetModel(name)?.Reset();

    public void ResetAllModel() => Each(models.Items, static model => model.Reset());

    public void SetCtrlEnabled(string name, bool enabled) => SetEnabled(GetCtrl(name), enabled);

    public void SetUICtrlEnabled(string name, bool enabled) => SetEnabled(GetUICtrl(name), enabled);

    public void DisposeAllModule()
    {
        DisposeAllModel();
        DisposeAllCtrl();
    }

    public void DisposeAllModel()
    {
        Each(models.Items, static model => model.Dispose());
        models.Clear();
    }

    public void DisposeAllCtrl()
    {
        Each(AllCtrls, static ctrl => ctrl.Dispose());
        ctrls.Clear();
        uiCtrls.Clear();
    }

    private static void SetEnabled(BaseCtrl? ctrl, bool enabled)
    {
        if (ctrl == null || ctrl.Enabled == enabled || ctrl.IsCreated == enabled)
            return;
        if (enabled)
        {
            ctrl.Enabled = true;
            ctrl.PreInit();
            ctrl.Init();
            ctrl.StartUp();
        }
        else
        {
            ctrl.Dispose();
            ctrl.Enabled = false;
        }
    }

    /// <summary>Calls a method of each module and logs exceptions, so that one faulty feature does not stop the game.</summary>
    private static void Each<T>(IEnumerable<T> modules, Action<T> call) where T : BaseModule
    {
        foreach (var module in modules.ToArray())
            GameRun.Current.Guard(() => call(module), module.Name);
    }

    /// <summary>Modules of one kind, in the order of their registration.</summary>
    private sealed class Registered<T>(string missing) where T : class
    {
        private readonly OrderedDictionary<string, T> items = [];

        public IEnumerable<T> Items => items.Values;

        public void Set(string name, T item) => items[name] = item;

        public T? Get(string name)
        {
            if (items.TryGetValue(name, out var item))
                return item;
            LogUtil.LogError(missing + name);
            return null;
        }

        public void Clear() => items.Clear();
    }
}
