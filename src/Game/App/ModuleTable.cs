namespace Quillmoor;

/// <summary>All models and controllers in the order in which they start; each is registered under the name of its class.</summary>
internal static class ModuleTable
{
    private static readonly Func<BaseModel>[] Models =
    [
        () => new Exchange_CommonModel(),
        () => new MainModel(),
        () => new InfoModel(),
        () => new LoginModel(),
        () => new NetTimerModel(),
        () => new NetworkErrorModel(),
    ];

    private static readonly Func<BaseCtrl>[] Ctrls =
    [
        () => new QMLocalDataCtrl(),
        () => new CommonInitCtrl(),
        () => new PreferencesDataReadyCtrl(),
        () => new HeartBeatCtrl(),
        () => new InfoCtrl(),
        () => new LangueConfigCtrl(),
        () => new LangueCtrl(),
        () => new LangueGameCtrl(),
        () => new LoginCtrl(),
        () => new NetTimerCtrl(),
        () => new NetworkErrorCtrl(),
        () => new OfflineTimeCtrl(),
        () => new ReconnectCtrl(),
        () => new UserSessionCtrl(),
        () => new WeakNetworkCtrl(),
    ];

    private static readonly Func<BaseUICtrl>[] UICtrls =
    [
        () => new CommonMaskUICtrl(),
        () => new MainUICtrl(),
        () => new MoneyUICtrl(),
        () => new TopBarUICtrl(),
        () => new GameLoadingUICtrl(),
        () => new LoginUICtrl(),
        () => new ReconnectUICtrl(),
        () => new UpdataUICtrl(),
        () => new WaterMaskUICtrl(),
        () => new LoadingUICtrl(),
        () => new NetworkErrorUICtrl(),
        () => new TipsUICtrl(),
    ];

    public static void Register()
    {
        foreach (var create in Models)
        {
            var model = create();
            ModuleMgr.Instance.RegisterModel(model.GetType().Name, model);
        }
        foreach (var create in Ctrls)
        {
            var ctrl = create();
            ModuleMgr.Instance.RegisterCtrl(ctrl.GetType().Name, ctrl);
        }
        foreach (var create in UICtrls)
        {
            var ctrl = create();
            ModuleMgr.Instance.RegisterUICtrl(ctrl.GetType().Name, ctrl);
        }
    }
}
