namespace Quillmoor.Engine;

/// <summary>Plays one clip at a time. A source that waits for its delayed start counts as playing.</summary>
public sealed class AudioSource : Component
{
    private AudioClip? clip;
    private Voice? voice;
    private bool loop, paused;
    private float volume = 1, pitch = 1;

    /// <summary>Another clip ends the one that plays.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            Stop();
            clip = value;
        }
    }

    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            Apply();
        }
    }

    public float Volume
    {
        get => volume;
        set
        {
            volume = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : 0;
            Apply();
        }
    }

    /// <summary>2 is twice as fast and high; at 0 the sound stands still.</summary>
    public float Pitch
    {
        get => pitch;
        set
        {
            pitch = float.IsFinite(value) ? value : 1;
            Apply();
        }
    }

    public bool IsPlaying => voice is { IsOver: false } && !paused && IsActive;

    /// <summary>How far the clip has played.</summary>
    public double Seconds => voice?.Seconds ?? 0;

    /// <summary>Begins anew, or goes on when it was paused.</summary>
    public void Play(double delay = 0)
    {
        if (clip == null || !IsActive)
            return;
        if (paused && voice is { IsOver: false })
        {
            Resume();
            return;
        }
        Stop();
        voice = new Voice(clip, delay);
        Apply();
        Run.Audio.Add(voice);
    }

    public void Pause()
    {
        paused = true;
        Apply();
    }

    public void Resume()
    {
        paused = false;
        Apply();
    }

    /// <summary>Ends the sound, at once or ever softer within some seconds. The source is free for the next one.</summary>
    public void Stop(double fade = 0)
    {
        voice?.End(fade);
        voice = null;
        paused = false;
    }

    protected internal override void OnEnable() => Apply();

    protected internal override void OnDisable() => Apply();

    protected internal override void OnDestroy() => Stop();

    private void Apply()
    {
        if (voice != null)
            (voice.Loop, voice.Volume, voice.Pitch, voice.IsPaused) = (loop, volume, pitch, paused || !IsActive);
    }
}
