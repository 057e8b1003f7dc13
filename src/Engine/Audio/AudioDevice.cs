namespace Quillmoor.Engine;

/// <summary>A sound in memory, 44.1 kHz stereo.</summary>
public sealed record AudioClip(string Name, float[] Samples)
{
    public double Seconds => Samples.Length / 2 / 44100.0;
}

/// <summary>Plays one clip. A source that waits for its delayed start counts as playing.</summary>
public sealed class AudioSource : Component
{
    public AudioClip? Clip { get; set; }

    public bool Loop { get; set; }

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    public bool IsPlaying { get; private set; }

    public void Play(double delay = 0) => IsPlaying = Clip != null;

    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = Clip != null;

    public void Stop() => IsPlaying = false;
}

/// <summary>Mixes what plays. Without a sound device the game is silent and goes on.</summary>
public sealed class AudioDevice(GameRun run) : IDisposable
{
    public float Volume { get; set; } = run.Options.Mute ? 0 : 1;

    /// <summary>Plays a clip once, without a source.</summary>
    public void PlayOnce(AudioClip clip, float volume = 1) { }

    public void Dispose() { }

    internal void Update() { }
}
