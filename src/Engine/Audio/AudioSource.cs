namespace Quillmoor.Engine;

/// <summary>Plays one clip at a time. Counts as playing during the delay before the start.</summary>
public sealed class AudioSource : Component
{
    private AudioClip? clip;
    private Voice? voice;
    private bool loop, paused;
    private float volume = 1, pitch = 1;

    /// <summary>Setting another clip stops the current one.</summary>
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

    /// <summary>Playback speed. 2 is twice as fast and an octave higher, 0 stops the sound.</summary>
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

    /// <summary>Playback position in seconds.</summary>
    public double Seconds => voice?.Seconds ?? 0;

    /// <summary>Starts the clip, or resumes it if it is paused.</summary>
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

    /// <summary>Stops the clip, after a fade-out if a duration is given. The source can be used again at once.</summary>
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
