namespace Quillmoor.Tests;

public sealed class WorldTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_developer_buttons_change_the_render_resolution()
    {
        new SceneObject("overlay").Add<CameraDynamicResolution>();
        host.Advance(0.1);
        for (var i = 0; i < 12; i++)
            host.Click(40, 60);
        Assert.Equal(0.1f, host.Run.DrawScale, 0.001);
        host.Click(220, 60);
        Assert.Equal(0.2f, host.Run.DrawScale, 0.001);
    }

    [Fact]
    public void An_effect_task_waits_in_game_time()
    {
        var seen = new List<string>();
        foreach (var duration in new[] { 0, 0.5 })
        {
            var task = new SceneObject($"{duration}").Add<EffectTaskMB>();
            (task.Duration, task.TaskFunc) = (duration, item => seen.Add(item.Name));
        }
        host.Run.Clock.TimeScale = 0;
        host.Advance(1);
        Assert.Equal(["0"], seen);
        host.Run.Clock.TimeScale = 1;
        host.Advance(1);
        Assert.Equal(["0", "0.5"], seen);
    }
}
