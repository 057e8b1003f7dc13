namespace Quillmoor.Tests;

public sealed class VideoTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData("none", 0.1, "Videos cannot be played on this platform")]
    [InlineData("plays for 2 s", 2.5, null)]
    [InlineData("silent", 10.5, "The video player does not respond")]
    public void A_video_ends_once_even_if_it_fails_or_hangs(string kind, double seconds, string? error)
    {
        var ends = 0;
        var video = new SceneObject("film").Add<VideoPlayerComponent>();
        var camera = new SceneObject("camera").Add<Camera>();
        var player = kind == "none" ? null : new ScriptedPlayer(host.Run.Clock, isSilent: kind == "silent");
        video.Init(camera, () => ends++, player);
        video.Play("intro.mp4");
        if (seconds > 1)
        {
            host.Advance(seconds - 1);
            Assert.Equal((0, true), (ends, video.IsAlive));
        }
        host.Advance(1);
        Assert.Equal((1, false), (ends, video.IsAlive));
        Assert.Equal(error == null ? [] : ["[VideoPlayerComponent]Error:" + error], host.Lines.Select(static line => line.Message));
    }

    [Fact]
    public void A_video_stops_when_its_object_is_destroyed()
    {
        var video = new SceneObject("film").Add<VideoPlayerComponent>();
        var player = new ScriptedPlayer(host.Run.Clock, isSilent: false);
        video.Init(new SceneObject("camera").Add<Camera>(), static () => { }, player);
        video.Play("intro.mp4");
        host.Advance(0.5);
        Assert.True(player.IsPlaying);
        video.Object.DestroyNow();
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void The_next_video_can_start_with_the_same_player()
    {
        var player = new ScriptedPlayer(host.Run.Clock, isSilent: false);
        var camera = new SceneObject("camera").Add<Camera>();
        Play(() => Play(static () => { }));
        host.Advance(2.5);
        Assert.True(player.IsPlaying);

        void Play(Action onFinish)
        {
            var video = new SceneObject("film").Add<VideoPlayerComponent>();
            video.Init(camera, onFinish, player);
            video.Play("intro.mp4");
        }
    }

    private sealed class ScriptedPlayer(Clock clock, bool isSilent) : IVideoPlayer
    {
        private double end;

        public bool IsPrepared => !isSilent;

        public bool IsPlaying => clock.Time < end;

        public void Prepare(string path, Camera camera, double speed, Action<string> onError) => Assert.EndsWith("video/intro.mp4", path);

        public void Play() => end = clock.Time + 2;

        public void Stop() => end = 0;
    }
}
