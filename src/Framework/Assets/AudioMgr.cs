namespace Quillmoor;

/// <summary>Plays music and sound effects, and stores the player's two sound settings.</summary>
public sealed class AudioMgr : BaseMonoMgr<AudioMgr>
{
    private const string DefaultButtonSound = "ui_ButtonDefault";
    private const string BgmKey = "AudioMgr_isOpenBGM";
    private const string EffectKey = "AudioMgr_isOpenEffect";
    private const double MusicFade = 0.5;
    private const float LowMusic = 0.3f;
    private const double SecondsToLow = 0.2;
    private const double SecondsToFull = 0.8;

    private readonly Dictionary<string, AudioClip> permanentClips = [];
    private readonly List<AudioSource> newEffectSources = [];
    private readonly List<AudioSource> dynamicEffectSources = [];
    private readonly Dictionary<AudioSource, SoundEffect> dynamicSounds = [];
    private readonly HashSet<AudioSource> unscaledSources = [];
    private AudioSource bgmSource = null!;
    private AudioSource effectSource = null!;
    private SceneObject newEffects = null!;
    private SceneObject dynamicEffects = null!;
    private bool isOpenBGM = true;
    private bool isOpenEffect = true;
    private bool isPaused;
    private float dynamicEffectVolume = 1;
    private float bgmShare = 1;
    private double jingleEnd;

    /// <summary>The player's setting for music. It is stored.</summary>
    public bool IsOpenBGM
    {
        get => isOpenBGM;
        set
        {
            isOpenBGM = value;
            PrefsUtil.WriteBool(BgmKey, value);
            ApplyBGM();
        }
    }

    /// <summary>The player's setting for effects, including button sounds. It is stored.</summary>
    public bool IsOpenEffect
    {
        get => isOpenEffect;
        set
        {
            isOpenEffect = value;
            PrefsUtil.WriteBool(EffectKey, value);
            ApplyButtonVolume();
        }
    }

    /// <summary>The current music. It is silent while music is turned off.</summary>
    public string BgmName => NameOf(bgmSource) ?? "";

    /// <summary>The normal volume of the music.</summary>
    public float BgmVolume { get; set; } = 1;

    public float EffectVolume { get => effectSource.Volume; set => effectSource.Volume = value; }

    public float NewEffectVolume { get => VolumeOf(newEffectSources); set => SetVolume(newEffectSources, value); }

    public float DynamicEffectVolume
    {
        get => dynamicEffectVolume;
        set
        {
            dynamicEffectVolume = value;
            SetVolume(dynamicEffectSources, value);
        }
    }

    private bool CanPlayEffect => isOpenEffect && !isPaused;

    public override void Init()
    {
        base.Init();
        AppDispatcher.Instance.AddListener(AppMsg.TimeScaleChanged, OnTimeScaleChanged);
        isOpenBGM = PrefsUtil.ReadBool(BgmKey, true);
        isOpenEffect = PrefsUtil.ReadBool(EffectKey, true);
        ApplyButtonVolume();
    }

    public override void Dispose()
    {
        AppDispatcher.Instance.RemoveListener(AppMsg.TimeScaleChanged, OnTimeScaleChanged);
        base.Dispose();
    }

    /// <summary>Copies the audio clips from the permanent assets.</summary>
    public void InitPermanentAudioClip()
    {
        foreach (var (path, kind) in ResMgr.Instance.PermanentAssets)
        {
            if (kind == LoadKind.Audio && ResMgr.Instance.GetCache<AudioClip>(path) is { } clip)
                permanentClips[path] = clip;
        }
    }

    public void InitDefaultButtonClickSound(string name = "")
    {
        if (ResMgr.Instance.SharedLoader.SyncLoadAudio(AssetFolders.Audio + (name.Length == 0 ? DefaultButtonSound : name)) is { } clip)
            Run.UI.ButtonSound = clip;
    }

    /// <summary>
    /// Plays music after the current music has faded out. Does nothing if it is already playing. If music is turned off, it starts when the
    /// player turns it on.
    /// </summary>
    public void PlayBGM(string name, bool isUnscaleTime = true)
    {
        if (name.Length == 0 || BgmName == name || GetClip(name) is not { } clip)
            return;
        var delay = bgmSource.IsPlaying ? MusicFade : 0;
        bgmSource.Stop(MusicFade);
        bgmSource.Clip = clip;
        SetPitch(bgmSource, isUnscaleTime);
        ApplyBGM(delay);
    }

    public void StopBGM() => Stop(bgmSource);

    public void PlayOnceEffect(string name, bool loop = false, bool isUnscaleTime = true) =>
        PlayOnceEffect(effectSource, name, loop, isUnscaleTime);

    /// <summary>Plays an effect on a source. Stops the sound that is playing there.</summary>
    public void PlayOnceEffect(AudioSource source, string name, bool loop = false, bool isUnscaleTime = true)
    {
        if (CanPlayEffect && name.Length > 0)
            Start(source, name, loop, isUnscaleTime, 0);
    }

    public void PlayFullOnceEffect(string name) => PlayFullOnceEffect(effectSource, name);

    /// <summary>Plays an effect if its source is not playing.</summary>
    public void PlayFullOnceEffect(AudioSource source, string name)
    {
        if (!source.IsPlaying)
            PlayOnceEffect(source, name);
    }

    public void StopOnceEffect() => Stop(effectSource);

    public void StopOnceEffect(AudioSource source) => Stop(source);

    public void PauseOnceEffect() => effectSource.Pause();

    public void ContinuousOnceEffect() => effectSource.Play();

    /// <summary>Creates a source for the caller's own use.</summary>
    public AudioSource NewAudioSource()
    {
        var source = newEffects.Add<AudioSource>();
        newEffectSources.Add(source);
        return source;
    }

    /// <summary>Plays an effect on the first free source of the pool. Returns null if nothing plays.</summary>
    public SoundEffect? PlayDynamicEffect(string name, double delay = 0, bool loop = false, bool isUnscaleTime = true, float volume = 1)
    {
        if (!CanPlayEffect || name.Length == 0)
            return null;
        var source = dynamicEffectSources.Find(static source => !source.IsPlaying);
        if (source == null)
        {
            source = dynamicEffects.Add<AudioSource>();
            dynamicEffectSources.Add(source);
        }
        if (dynamicSounds.Remove(source, out var before))
            before.Source = null;
        source.Volume = dynamicEffectVolume * volume;
        return Start(source, name, loop, isUnscaleTime, delay) ? dynamicSounds[source] = new SoundEffect { Source = source } : null;
    }

    /// <summary>Plays a musical effect. The background music is quieter during its first half.</summary>
    public void PlayJingle(string name)
    {
        if (PlayDynamicEffect(name) is { Source.Clip: { } clip })
            jingleEnd = Math.Max(jingleEnd, Run.Clock.UnscaledTime + clip.Seconds / 2);
    }

    public void PlayGameAudio(string name, double delay = 0, bool loop = false, bool isUnscaleTime = true) =>
        PlayDynamicEffect(name, delay, loop, isUnscaleTime);

    public void PlayUIButtonAudio() => PlayOnceEffect(DefaultButtonSound);

    /// <summary>Pauses all sounds without changing the player's settings.</summary>
    public void PauseAllSource() => SetPaused(true, static source => source.Pause());

    public void UnPauseAllSource() => SetPaused(false, static source => source.Resume());

    /// <summary>Creates the sources early, because controllers change sound settings before `Init`.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        bgmSource = Object.Add<AudioSource>();
        bgmSource.Loop = true;
        effectSource = Object.Add<AudioSource>();
        newEffects = new SceneObject("NewEffectSources", Object);
        dynamicEffects = new SceneObject("DynamicEffectSources", Object);
    }

    protected override void OnUpdate()
    {
        // The music is also quiet while another window has the focus.
        var isLow = Run.Clock.UnscaledTime < jingleEnd || AppFacade.App is { IsAppFocus: false };
        var step = (1 - LowMusic) * Run.Clock.UnscaledDelta / (isLow ? SecondsToLow : SecondsToFull);
        bgmShare = MathUtil.StepTowards(bgmShare, isLow ? LowMusic : 1, (float)step);
        bgmSource.Volume = BgmVolume * bgmShare;
    }

    private void SetPaused(bool paused, Action<AudioSource> apply)
    {
        isPaused = paused;
        ApplyButtonVolume();
        ApplyBGM();
        apply(effectSource);
        newEffectSources.ForEach(apply);
        dynamicEffectSources.ForEach(apply);
    }

    private void ApplyBGM(double delay = 0)
    {
        if (!isOpenBGM || isPaused)
            bgmSource.Pause();
        else if (!bgmSource.IsPlaying)
            bgmSource.Play(delay);
    }

    private void ApplyButtonVolume() => Run.UI.ButtonSoundVolume = CanPlayEffect ? 1 : 0;

    private bool Start(AudioSource source, string name, bool loop, bool isUnscaleTime, double delay)
    {
        var clip = NameOf(source) == name ? source.Clip : GetClip(name);
        if (clip == null)
            return false;
        source.Loop = loop;
        source.Clip = clip;
        SetPitch(source, isUnscaleTime);
        source.Play(delay);
        return true;
    }

    private AudioClip? GetClip(string name)
    {
        var path = AssetFolders.Audio + name;
        return permanentClips.TryGetValue(path, out var clip)
            ? clip
            : SceneMgr.Instance.AssetLoader.SyncLoadCacheAsset<AudioClip>(path, LoadKind.Audio);
    }

    /// <summary>Sets the pitch once, when the sound starts. Later changes of the time scale have no effect on it.</summary>
    private void SetPitch(AudioSource source, bool isUnscaleTime)
    {
        if (isUnscaleTime)
            unscaledSources.Add(source);
        else
            unscaledSources.Remove(source);
        source.Pitch = isUnscaleTime ? TimeScaleUtil.UnscaledPitch : TimeScaleUtil.GetTimeScale();
    }

    private void OnTimeScaleChanged()
    {
        foreach (var source in unscaledSources)
            source.Pitch = TimeScaleUtil.UnscaledPitch;
    }

    private static string? NameOf(AudioSource source) => source.Clip is { } clip ? clip.Name[(clip.Name.LastIndexOf('/') + 1)..] : null;

    private static void Stop(AudioSource source)
    {
        source.Stop();
        source.Clip = null;
    }

    private static float VolumeOf(List<AudioSource> sources) => sources.Count == 0 ? 0 : sources[0].Volume;

    private static void SetVolume(List<AudioSource> sources, float volume) => sources.ForEach(source => source.Volume = volume);
}
