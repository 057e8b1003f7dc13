namespace Quillmoor.Tests;

public sealed class SceneTests
{
    [Fact]
    public void A_scene_that_is_left_during_the_switch_is_not_loaded()
    {
        using var host = TestHost.Create();
        var seen = new List<string>();
        var scenes = SceneMgr.Instance;
        foreach (var index in new[] { 1, 2 })
            scenes.RegisterScene(new NotedScene(index, seen));
        scenes.SwitchScene(1);
        host.Advance(0.05);
        scenes.SwitchScene(2, "lobby");
        host.Advance(1);
        Assert.Equal(["1 entered", "1 left", "2 entered", "2 loaded lobby"], seen);
    }

    private sealed class NotedScene(int index, List<string> seen) : BaseScene
    {
        public override int SceneIndex => index;

        public override int PreloadId => index;

        protected override void OnEnter() => seen.Add($"{index} entered");

        protected override void OnExit() => seen.Add($"{index} left");

        protected override void OnSceneLoaded(object? param) => seen.Add($"{index} loaded {param}");
    }
}
