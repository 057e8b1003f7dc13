using Quillmoor.Engine;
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
    public void The_start_passes_its_milestones_in_order_and_quitting_ends_it_cleanly()
    {
        using var host = TestGame.CreateRun();
        Game.Start(host.Run);
        host.Advance(1);
        host.Dispose();
        Assert.Equal(Milestones, host.Texts().Where(Milestones.Contains));
        Assert.Equal("", string.Join("\n", host.Errors()));
    }
}
