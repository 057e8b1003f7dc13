namespace Quillmoor;

/// <summary>Plays a video without sound behind the objects of a camera, as large as possible.</summary>
public interface IVideoPlayer
{
    bool IsPrepared { get; }

    bool IsPlaying { get; }

    /// <summary>Loads a video in the background. Calls `onError` if that fails.</summary>
    void Prepare(string path, Camera camera, double speed, Action<string> onError);

    void Play();

    void Stop();
}

/// <summary>Used on platforms without video playback. Every video fails.</summary>
public sealed class NoVideoPlayer : IVideoPlayer
{
    public bool IsPrepared => false;

    public bool IsPlaying => false;

    public void Prepare(string path, Camera camera, double speed, Action<string> onError) => onError("Videos cannot be played on this platform");

    public void Play() { }

    public void Stop() { }
}

/// <summary>Plays one shipped video, then destroys its object and runs a callback, even if the video failed.</summary>
public sealed class VideoPlayerComponent : Component
{
    private const double Speed = 1.6;
    private const double PrepareTimeout = 10;
    private IVideoPlayer player = new NoVideoPlayer();
    private Camera camera = null!;
    private Action? onFinish;

    public void Init(Camera camera, Action onFinish, IVideoPlayer? player = null)
    {
        this.camera = camera;
        this.onFinish = onFinish;
        this.player = player ?? this.player;
    }

    /// <summary>Plays a file of the folder "video".</summary>
    public void Play(string name) => StartRoutine(PlayFilm(PathUtil.GetStreamingPath() + "video/" + name));

    protected override void OnDestroy() => player.Stop();

    private IEnumerator PlayFilm(string path)
    {
        var start = Run.Clock.UnscaledTime;
        player.Prepare(path, camera, Speed, Fail);
        while (!player.IsPrepared)
        {
            yield return null;
            if (Run.Clock.UnscaledTime - start > PrepareTimeout)
                Fail("The video player does not respond");
        }
        player.Play();
        do
            yield return null;
        while (player.IsPlaying);
        Finish();
    }

    private void Fail(string message)
    {
        if (onFinish == null)
            return;
        LogUtil.LogError("[VideoPlayerComponent]Error:" + message);
        Finish();
    }

    private void Finish()
    {
        StopAllRoutines();
        var finished = onFinish;
        onFinish = null;
        // Destroy the object immediately, because the callback may start the next video with the same player.
        Object.DestroyNow();
        finished?.Invoke();
    }
}
