using System.Numerics;
using System.Runtime.CompilerServices;
using Quillmoor.Engine;
using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class StartTests
{
    private static readonly string[] Milestones =
    [
        "<color=green>[MainLauncher]SceneMain</color>",
        "<color=green>[MainLauncher]Main</color>",
        "[EngineLauncher]Awake Time:0",
        "[EngineEventSystem]Init",
        "[EngineLauncher]Launcher EngineEventSystem",
        "[EngineLauncher]ParseAppInfo Time:0",
        "[AppMain]Main Time: 0",
        "[Application]Init Quillmoor",
        "[Application]Enable Quillmoor",
        "[PlatformOS]Init",
        "[Channel]Init",
        "[CoreSDK]Init",
        "[GlobalMgr]StartUp Start",
        "[ModuleMgr]InitModule",
        "[ModuleMgr]StartUpAllModule",
        "[GlobalMgr]StartUp End",
        "[Application]StartUpGameMain",
        "[GameMgr]InitialMain",
        "[Application]OnApplicationQuit",
    ];

    [Fact]
    public void The_start_logs_its_milestones_in_order_and_quitting_logs_no_error()
    {
        using var host = TestGame.CreateRun();
        Game.Start(host.Run);
        host.Advance(1);
        host.Dispose();
        Assert.Equal(Milestones, host.Texts().Where(Milestones.Contains));
        Assert.Equal("", string.Join("\n", host.Errors()));
    }

    [Fact]
    public void Every_model_and_controller_of_the_game_is_registered()
    {
        using var host = TestGame.CreateRun();
        Game.Start(host.Run);
        foreach (var type in typeof(Game).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(BaseModule))))
        {
            var modules = ModuleMgr.Instance;
            BaseModule? found = type.IsSubclassOf(typeof(BaseModel)) ? modules.GetModel(type.Name)
                : type.IsSubclassOf(typeof(BaseUICtrl)) ? modules.GetUICtrl(type.Name) : modules.GetCtrl(type.Name);
            Assert.True(found?.GetType() == type, $"{type.Name} has no row in ModuleTable");
        }
        Assert.Equal(typeof(MainUI), ModuleMgr.Instance.GetUIType("MainUI"));
        Assert.Equal("PauseModel", ModuleMgr.Instance.GetModel("PauseModel")?.Name);
    }

    [Fact]
    public void The_message_about_quitting_is_sent_before_the_managers_are_disposed()
    {
        using var host = TestGame.CreateRun();
        Game.Start(host.Run);
        var seen = new List<string>();
        AppDispatcher.Instance.AddListener(
            AppMsg.ApplicationQuit, () => seen.Add($"{TimerMgr.Existing?.IsStarted} {GameMgr.Instance.IsStarted}"));
        host.Dispose();
        Assert.Equal(["True True"], seen);
        Assert.Null(ProjectApplication.Instance);
    }

    [Fact]
    public void A_restart_leaves_nothing_of_the_old_game_behind()
    {
        using var host = TestGame.CreateRun();
        Game.Start(host.Run);
        host.Advance(1);
        var before = Describe(host.Run);
        var seen = new List<string>();
        TimerUtil.GetTimer().AddLoopTimer(0.1, _ => seen.Add("timer"));
        CoroutineMgr.Instance.StartRoutine(CoroutineMgr.StartJobUntil(() => seen.Count > 100, () => seen.Add("routine")));
        host.Run.Tweens.Run(5, _ => seen.Add("tween"));
        ValueChangeDispatcher<int>.Instance.AddListener("Preferences_x", () => seen.Add("value"));
        CtrlDispatcher.Instance.AddListener(CtrlMsg.NewDay, () => seen.Add("message"));
        _ = new SceneObject("left over");
        var old = Managers();

        GameMgr.Restart();
        host.Advance(0.1);
        seen.Clear();
        host.Lines.Clear();
        host.Advance(1);
        ValueChangeDispatcher<int>.Instance.Dispatch("Preferences_x", 1, 2);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.NewDay);

        Assert.Empty(seen);
        Assert.Equal(before, Describe(host.Run));
        Assert.Equal("", string.Join("\n", host.Errors()));
        Assert.Equal(1, AppFacade.App!.RestartCount);
        GC.Collect();
        Assert.DoesNotContain(old, static manager => manager.IsAlive);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0.5, false)]
    [InlineData(2, true)]
    [InlineData(5, false)]
    public void A_restart_at_any_moment_leads_to_the_lobby_without_an_error(double seconds, bool isPaused)
    {
        using var game = new HeadlessGame().Start();
        game.Advance(seconds);
        if (isPaused)
            GameMgr.Instance.Pause();
        GameMgr.Restart();
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown, 60));
        game.Advance(seconds);
        game.Dispose();
        Assert.Equal("", string.Join("\n", game.Errors));
    }

    [Fact]
    public void Drawing_ten_circles_opens_the_log_and_F12_closes_it()
    {
        using var host = TestGame.CreateRun(isDev: true);
        Game.Start(host.Run);
        host.Run.Input.Add(new InputEvent(InputKind.PointerDown, Circle(0)));
        for (var step = 0; step < 11 * 12; step++)
        {
            Assert.Equal(step >= 10 * 12 + 2, LogViewer.IsShown);
            host.Run.Input.Add(new InputEvent(InputKind.PointerMove, Circle(step)));
            host.Advance(1 / 60.0);
        }
        host.Run.Input.Add(new InputEvent(InputKind.PointerUp, Circle(0)));
        host.Press(Key.F12);
        Assert.False(LogViewer.IsShown);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<WeakReference> Managers() =>
        [new(UIMgr.Instance), new(AudioMgr.Instance), new(TimerMgr.Instance), new(ModuleMgr.Instance)];

    private static Vector2 Circle(int step) =>
        new(360 + 100 * MathF.Cos(step * MathF.Tau / 12), 640 + 100 * MathF.Sin(step * MathF.Tau / 12));

    private static IEnumerable<string> Describe(GameRun run) =>
        run.Scene.AllObjects().Select(static item => $"{item.Parent}/{item}").Order();
}
