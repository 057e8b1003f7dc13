using System.Numerics;
using Quillmoor.Engine;
using Quillmoor.Headless;
using Xunit;
using static Quillmoor.G008_pause;

namespace Quillmoor.Tests;

public sealed class ScreenTests
{
    private static readonly Msg AnyMessage = new(900);

    private sealed class PauseProbe : BaseUI<com_pause>
    {
        public List<string> Steps { get; } = [];

        /// <summary>Callbacks that run during a step, by the name of the step.</summary>
        public Dictionary<string, Action> During { get; init; } = [];

        protected override void OnConfig(UIInfo info)
        {
            info.HasMask = info.OpenAnim = info.CloseAnim = info.DisableSceneRaycast = info.MaskClickClose = true;
            Note("config");
        }

        protected override void OnCreate() => Note("create");

        protected override void OnOpen()
        {
            AssetLoader.SyncLoadCacheAsset<Texture>("art/star", LoadKind.Sprite);
            Note("open");
        }

        protected override void AddListeners()
        {
            AppDispatcher.AddListener(AnyMessage, Hear);
            Note("listen");
        }

        protected override void OnOpenAnimEnd() => Note("opened");

        protected override void OnClose() => Note("close");

        protected override void OnDestroy() => Note("destroy");

        protected override void OnLanguageChanged() => Note("language");

        private void Hear() => Note("heard");

        private void Note(string step)
        {
            Steps.Add(step);
            During.GetValueOrDefault(step)?.Invoke();
        }
    }

    private sealed class PauseProbeCtrl : ScreenCtrl<PauseProbe>
    {
        public Dictionary<string, Action> During { get; } = [];

        public PauseProbe? Shown => View;

        protected override PauseProbe CreateView() => new() { During = During };
    }

    private sealed class Page<T> : BaseUI<T> where T : UIComponent
    {
        protected override void OnConfig(UIInfo info) { }
    }

    private sealed class PageCtrl<T>(uint id) : ScreenCtrl<Page<T>>(new Msg(id), new Msg(id + 1)) where T : UIComponent
    {
        public bool IsShown => View != null;
    }

    [Fact]
    public void Going_back_closes_the_current_page_and_opens_the_previous_one()
    {
        using var host = Start();
        var (first, second) = (new PageCtrl<com_pause>(901), new PageCtrl<G007_help.com_help>(903));
        first.Init();
        second.Init();
        first.OpenUI();
        second.OpenUI();
        first.CloseUI();
        UIMgr.Instance.OpenBeforeNormalUI();
        Assert.Equal((true, false), (first.IsShown, second.IsShown));
        UIMgr.Instance.OpenBeforeNormalUI();
        Assert.True(first.IsShown);
    }

    [Fact]
    public void A_screen_runs_its_steps_and_blocks_the_board_even_while_the_game_time_is_stopped()
    {
        using var host = Start();
        TimeScaleUtil.SetTimeScale(0);
        var screen = Make("Pause");
        screen.Open();
        Assert.False(CameraMgr.Instance.IsRaycastEnabled);
        Assert.Same(screen, UIMgr.Instance.GetNowBaseUI);
        Assert.Same(screen.Mask, screen.Panel.Children.MinBy(static child => child.SortingOrder));
        host.Advance(0.5);
        screen.Close();
        screen.Close();
        Assert.Equal(["config", "create", "open", "listen", "opened", "close"], screen.Steps);
        Assert.False(CameraMgr.Instance.IsRaycastEnabled);
        host.Advance(0.5);
        Assert.Equal("destroy", screen.Steps[^1]);
        Assert.True(CameraMgr.Instance.IsRaycastEnabled);
        Assert.False(UIMgr.Instance.IsExistUI("Pause"));
        Assert.DoesNotContain("art/star", ResMgr.Instance.GetCacheKeys());
    }

    [Fact]
    public void A_popup_that_does_not_grow_fades_in()
    {
        using var game = new HeadlessGame().StartToBoard();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.SettingOpen);
        var panel = game.Screen<SettingUI>()!.Panel;
        game.Advance(0.05);
        Assert.InRange(panel.Alpha, 0.2f, 0.9f);
        game.Advance(0.15);
        Assert.Equal(1, panel.Alpha);
    }

    [Fact]
    public void The_mask_of_a_popup_stays_in_place_when_another_popup_opens()
    {
        using var host = Start();
        var first = Make("First");
        first.Open();
        host.Advance(0.5);
        first.Close();
        host.Advance(1);
        var (lower, upper) = (Make("Lower"), Make("Upper"));
        lower.Open();
        host.Advance(0.5);
        upper.Open();
        Assert.Same(lower.Panel, lower.Mask!.Parent);
        Assert.Same(upper.Panel, upper.Mask!.Parent);
    }

    [Theory]
    [InlineData("create", false)]
    [InlineData("create", true)]
    [InlineData("open", false)]
    [InlineData("open", true)]
    [InlineData("listen", false)]
    public void A_screen_that_closes_itself_or_fails_while_it_opens_leaves_nothing_behind(string step, bool fails)
    {
        using var host = Start();
        var screen = Make("Brief");
        screen.During[step] = fails ? static () => throw new InvalidOperationException() : screen.Close;
        screen.Open();
        host.Advance(0.5);
        AppDispatcher.Instance.Dispatch(AnyMessage);
        Assert.Equal("destroy", screen.Steps[^1]);
        Assert.Null(UIMgr.Instance.GetNowBaseUI);
        Assert.True(CameraMgr.Instance.IsRaycastEnabled);
        Assert.Equal(fails ? 1 : 0, host.Errors().Count());
    }

    [Fact]
    public void A_failing_listener_is_logged_and_the_screen_can_still_be_used_and_closed()
    {
        using var host = Start();
        AppDispatcher.Instance.AddListener(AppMsg.UIOpened, static () => throw new InvalidOperationException("listener"));
        var screen = Make("Faulty");
        screen.During["close"] = static () => throw new InvalidOperationException("close");
        screen.Open();
        AppDispatcher.Instance.Dispatch(AnyMessage);
        Assert.Contains("heard", screen.Steps);
        Assert.False(CameraMgr.Instance.IsRaycastEnabled);
        screen.Close();
        host.Advance(0.5);
        Assert.True(CameraMgr.Instance.IsRaycastEnabled);
        Assert.All(["listener", "close"], fault => Assert.Contains(host.Errors(), line => line.Contains(fault, StringComparison.Ordinal)));
    }

    [Fact]
    public void Queued_screens_open_one_after_the_other_and_one_that_cannot_open_is_skipped()
    {
        using var host = Start();
        var (first, nameless, second) = (Make("First"), Make(""), Make("Second"));
        first.OpenSequence();
        nameless.OpenSequence();
        second.OpenSequence();
        Assert.True(first.IsOpen);
        first.Close();
        Assert.False(second.IsOpen);
        host.Advance(0.5);
        Assert.True(second.IsOpen);
        Assert.Contains("[UIMgr]Create PauseProbe G008_pause/com_pause UI Name Is Null", host.Errors());
    }

    [Fact]
    public void A_screen_that_opens_again_while_it_closes_is_shown_once()
    {
        using var host = Start();
        var before = Layer(UILayer.Normal).Children.Count;
        var screen = Make("Again");
        screen.Open();
        screen.Open();
        screen.Close();
        screen.Open();
        host.Advance(0.5);
        Assert.True(screen.IsOpen);
        Assert.Equal(before + 1, Layer(UILayer.Normal).Children.Count);
        Assert.Equal(Vector2.One, screen.Panel.Scale);
    }

    [Fact]
    public void Disposing_all_screens_works_even_if_one_opens_another()
    {
        using var host = Start();
        var (closing, open, next) = (Make("Closing"), Make("Open"), Make("Next"));
        closing.Open();
        closing.Close();
        open.During["close"] = () => next.Open();
        open.Open();
        UIMgr.Instance.DisposeAllUI();
        Assert.Equal(0, UIMgr.Instance.GetExistDynamicUICount);
        Assert.All([closing, open], static screen => Assert.Equal("destroy", screen.Steps[^1]));
        Assert.False(next.IsOpen);
    }

    [Fact]
    public void A_click_next_to_a_popup_closes_it_and_its_controller_can_open_and_dispose_the_next_one()
    {
        using var host = Start();
        var ctrl = new PauseProbeCtrl();
        ctrl.OpenUI();
        var first = ctrl.Shown;
        host.Advance(0.5);
        host.Click(20, 20);
        Assert.Null(ctrl.Shown);
        ctrl.OpenUI();
        Assert.True(ctrl.Shown is { IsOpen: true } && ctrl.Shown != first);
        ctrl.Dispose();
        Assert.Null(ctrl.Shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_close_button_closes_a_screen_unless_it_has_a_handler_of_its_own(bool hasOwn)
    {
        using var host = Start();
        var ctrl = new PauseProbeCtrl();
        var (clicks, own) = (0, 0);
        ctrl.During["create"] = () =>
        {
            ctrl.Shown!.SetAllButtonClick(() => clicks++);
            if (hasOwn)
                ctrl.Shown.Panel.Close.OnClick(() => own++);
        };
        ctrl.OpenUI();
        ctrl.Shown!.Panel.Close.FireClick();
        Assert.Equal((1, hasOwn ? 1 : 0, hasOwn), (clicks, own, ctrl.Shown != null));
    }

    [Fact]
    public void An_open_screen_changes_its_language_except_for_texts_that_code_has_set()
    {
        using var host = Start();
        var screen = Make("Pause");
        screen.Open();
        var texts = screen.Panel.Descendants.OfType<UIText>().ToList();
        var english = texts.ConvertAll(static text => text.Text);
        texts[0].SetText("42");
        UIMgr.Instance.SetSwitchLanguage("xx");
        UIMgr.Instance.SetSwitchLanguage("fr");
        Assert.Equal("language", screen.Steps[^1]);
        Assert.Equal("42", texts[0].Text);
        Assert.NotEqual(english.Skip(1), texts.Skip(1).Select(static text => text.Text));
        UIMgr.Instance.SetSwitchLanguage("en");
        Assert.Equal(english.Skip(1), texts.Skip(1).Select(static text => text.Text));
    }

    [Fact]
    public void Registered_replacements_are_used_for_fonts()
    {
        using var host = Start();
        UIMgr.Instance.RegisterDefaultFont("hobo");
        UIMgr.Instance.RegisterReplaceFont("Fancy", "Roboto-Medium");
        UIMgr.Instance.RegisterReplaceFont("Fancy", "Roboto-Bold");
        UIMgr.Instance.RegisterMapFont("Fancier", "Fancy");
        UIMgr.Instance.RegisterReplaceFont("Plain", "lost");
        Assert.Equal(["Roboto-Medium", "Roboto-Medium", "Roboto-Black"],
            new[] { "Fancy", "Fancier", "Plain" }.Select(name => UIMgr.Instance.GetFont(name).Name));
    }

    [Fact]
    public void Lifted_objects_keep_their_screen_position_and_can_return_to_their_parent()
    {
        using var host = Start();
        var screen = Make("Pause");
        screen.Open();
        host.Advance(0.5);
        var item = screen.Panel.Children[1];
        var (parent, place, seen) = (item.Parent!, item.Position, item.LocalToRoot(Vector2.Zero));
        UIMgr.Instance.SetUIObjectLayer(UILayer.Tips, item);
        UIMgr.Instance.SetUIObjectLayer(UILayer.Highest, item);
        Assert.Same(Layer(UILayer.Highest), item.Parent);
        Assert.Equal(seen, item.LocalToRoot(Vector2.Zero));
        UIMgr.Instance.ResetUIObjectLayer(item);
        Assert.Equal((parent, 1, place), (item.Parent, parent.GetChildIndex(item), item.Position));

        var loose = new UIGraph();
        UIMgr.Instance.SetUIObjectLayer(UILayer.Tips, loose);
        Assert.True(loose.Touchable);
    }

    private static HeadlessHost Start()
    {
        var host = TestGame.CreateRun();
        SDKInit.Init();
        UIBindings.BindAllPackages();
        CameraMgr.Instance.Init();
        UIMgr.Instance.Init();
        UIMgr.Instance.StartUp();
        return host;
    }

    private static PauseProbe Make(string name)
    {
        var screen = new PauseProbe { UIName = name };
        screen.Create(null);
        return screen;
    }

    private static UIComponent Layer(UILayer layer) => (UIComponent)UIMgr.Instance.GetRootAllUI().Single(item => item.Name == layer.ToString());
}
