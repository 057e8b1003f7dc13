namespace Quillmoor;

/// <summary>Plays a film behind what a camera shows, without sound, as large as it fits.</summary>
public interface IVideoPlayer
{
    bool IsPrepared { get; }

    bool IsPlaying { get; }

    /// <summary>Gets ready in the background, and tells why when that fails.</summary>
    void Prepare(string path, Camera camera, double speed, Action<string> onError);

    void Play();

    void Stop();
}

/// <summary>Stands in where no film can be played.</summary>
public sealed class NoVideoPlayer : IVideoPlayer
{
    public bool IsPrepared => false;

    public bool IsPlaying => false;

    public void Prepare(string path, Camera camera, double speed, Action<string> onError) => onError("No film can be played here");

    public void Play() { }

    public void Stop() { }
}

/// <summary>Plays one film that came with the program, tells when it is over or failed, and goes with its object.</summary>
public sealed class VideoPlayerComponent : Component
{
    private const double Speed = 1.6;
    private const double LongestSilence = 10;
    private IVideoPlayer player = new NoVideoPlayer();
    private Camera camera = null!;
    private Action? onFinish;

    public void Init(Camera camera, Action onFinish, IVideoPlayer? player = null)
    {
        this.camera = camera;
        this.onFinish = onFinish;
        this.player = player ?? this.player;
    }

    /// <summary>Takes the name of a file in the folder "video".</summary>
    public void Play(string name) => StartRoutine(PlayFilm(PathUtil.GetStreamingPath() + "video/" + name));

    protected override void OnDestroy() => player.Stop();

    private IEnumerator PlayFilm(string path)
    {
        var start = Run.Clock.UnscaledTime;
        player.Prepare(path, camera, Speed, Fail);
        while (!player.IsPrepared)
        {
            yield return null;
            if (Run.Clock.UnscaledTime - start > LongestSilence)
                Fail("The player does not answer");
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
        // At once, for the next film may begin with the same player.
        Object.DestroyNow();
        finished?.Invoke();
    }
}
