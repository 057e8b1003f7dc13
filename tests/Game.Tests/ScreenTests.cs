using Quillmoor.Engine;
using Xunit;
using static Quillmoor.G008_pause;

namespace Quillmoor.Tests;

public sealed class ScreenTests
{
    private sealed class PauseProbe : BaseUI<com_pause>
    {
        public List<string> Steps { get; } = [];

        protected override void OnConfig(UIInfo info)
        {
            info.HasMask = info.OpenAnim = info.CloseAnim = info.DisableSceneRaycast = true;
            Steps.Add("config");
        }

        protected override void OnCreate() => Steps.Add("create");

        protected override void OnOpen(object? param) => Steps.Add("open " + param);

        protected override void AddListeners() => Steps.Add("listen");

        protected override void OnOpenAnimEnd() => Steps.Add("opened");

        protected override void OnClose() => Steps.Add("close");

        protected override void OnDestroy() => Steps.Add("destroy");
    }

    [Fact]
    public void A_screen_lives_through_its_steps_and_blocks_the_board_meanwhile()
    {
        using var host = Start();
        var screen = Make("Pause");
        screen.Open(7);
        Assert.False(CameraMgr.Instance.IsRaycastEnabled);
        Assert.Same(screen, UIMgr.Instance.GetNowBaseUI);
        Assert.Same(screen.Mask, screen.Panel.Children.MinBy(static child => child.SortingOrder));
        host.Advance(0.5);
        screen.Close();
        screen.Close();
        Assert.Equal(["config", "create", "open 7", "listen", "opened", "close"], screen.Steps);
        Assert.False(CameraMgr.Instance.IsRaycastEnabled);
        host.Advance(0.5);
        Assert.Equal("destroy", screen.Steps[^1]);
        Assert.True(CameraMgr.Instance.IsRaycastEnabled);
        Assert.False(UIMgr.Instance.IsExistUI("Pause"));
    }

    [Fact]
    public void Queued_screens_open_one_after_the_other()
    {
        using var host = Start();
        var first = Make("First");
        var second = Make("Second");
        first.OpenSequence();
        second.OpenSequence();
        Assert.True(first.IsOpen);
        Assert.False(second.IsOpen);
        first.Close();
        Assert.False(second.IsOpen);
        host.Advance(0.5);
        Assert.True(second.IsOpen);
    }

    private static HeadlessHost Start()
    {
        var host = TestGame.CreateRun();
        Game.Start(host.Run);
        return host;
    }

    private static PauseProbe Make(string name)
    {
        var screen = new PauseProbe { UIName = name };
        screen.Create(null);
        return screen;
    }
}
