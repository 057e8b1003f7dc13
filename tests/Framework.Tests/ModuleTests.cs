namespace Quillmoor.Tests;

public sealed class ModuleTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Modules_are_initialised_by_kind()
    {
        var seen = new List<string>();
        var modules = ModuleMgr.Instance;
        modules.RegisterUICtrl("Screen", new TestUICtrl(seen));
        modules.RegisterCtrl("Ctrl", new TestCtrl(seen));
        modules.RegisterCtrl("Skipped", new TestCtrl(seen));
        modules.RegisterModel("Model", new TestModel(seen));
        AppConst.Instance.SkipModules.Add("Skipped");

        modules.Init();
        modules.AllModuleReadData();
        Assert.Equal(
        [
            "Model pre", "Ctrl pre", "Screen pre", "Model init", "Ctrl init", "Screen init",
            "Model read", "Ctrl read", "Skipped read", "Screen read",
        ], seen);

        seen.Clear();
        modules.SetCtrlEnabled("Skipped", true);
        modules.SetCtrlEnabled("Ctrl", false);
        modules.SetCtrlEnabled("Ctrl", false);
        Assert.Equal(["Skipped pre", "Skipped init", "Ctrl dispose"], seen);
        Assert.Null(modules.GetModel("Lost"));
        Assert.Equal(["[ModuleMgr]No Have This Model Lost"], host.Errors());
    }

    [Fact]
    public void A_screen_with_a_message_opens_through_it()
    {
        var seen = new List<string>();
        var ctrl = new TestUICtrl(seen);
        ctrl.RequestOpen("Plain");
        ctrl.RequestOpen("Told");
        UICtrlDispatcher.Instance.AddListener(TestUICtrl.OpenMsg, ctrl.OpenUI);
        ctrl.RequestOpen("Told");
        Assert.Equal(["open", "open"], seen);
    }

    [Fact]
    public void A_model_stores_its_data_separately_for_each_player()
    {
        var model = new TestModel([]) { Value = "lost" };
        model.Save();
        Assert.Null(model.Load());
        foreach (var uid in new[] { "u1", "u2" })
        {
            AppFacade.UserInfo = new UserInfo { Uid = uid };
            model.Value = "of " + uid;
            model.Save();
        }
        AppFacade.UserInfo = new UserInfo { Uid = "u1" };
        Assert.Equal("of u1", model.Load());
    }

    private sealed class TestModel(List<string> seen) : BaseModel
    {
        public string Value { get; set; } = "";

        public void Save() => SaveData(Value);

        public string? Load() => LoadData<string>();

        protected override void OnPreInit() => seen.Add(Name + " pre");

        protected override void OnInit() => seen.Add(Name + " init");

        protected override void OnReadData() => seen.Add(Name + " read");
    }

    private sealed class TestCtrl(List<string> seen) : BaseCtrl
    {
        protected override void OnPreInit() => seen.Add(Name + " pre");

        protected override void OnInit() => seen.Add(Name + " init");

        protected override void OnReadData() => seen.Add(Name + " read");

        protected override void OnDispose() => seen.Add(Name + " dispose");
    }

    private sealed class TestUICtrl(List<string> seen) : BaseUICtrl
    {
        public static readonly Msg OpenMsg = new(99);

        public override BaseMsg? GetOpenMsg(string uiName) => uiName == "Told" ? OpenMsg : null;

        public override void OpenUI() => seen.Add("open");

        public override void CloseUI() => seen.Add("close");

        protected override void OnPreInit() => seen.Add(Name + " pre");

        protected override void OnInit() => seen.Add(Name + " init");

        protected override void OnReadData() => seen.Add(Name + " read");
    }
}
