using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Mixes all sounds on a separate thread. Without an audio device, sounds advance silently with the game's clock.</summary>
public sealed unsafe class AudioDevice(GameRun run) : IDisposable
{
    /// <summary>Stereo samples per second.</summary>
    public const int Rate = 44100;

    private const int BufferSamples = 256;
    private const float SoftFrom = 0.8f;

    /// <summary>Seconds from a pause until the device is stopped. Longer than the fade-out and the audio that is still buffered.</summary>
    private const double FadeSeconds = 0.2;

    private readonly List<Voice> voices = [];
    private readonly float[] mixed = new float[BufferSamples * 2];
    private SDL_AudioStream* stream;
    private GCHandle self;
    private bool isWanted, isPaused;
    private double pausedAt;

    /// <summary>Half of the system's default buffer size, so that sounds start sooner.</summary>
    private static ReadOnlySpan<byte> ShortBuffer => "512"u8;

    public float Volume { get; set; } = 1;

    /// <summary>Pauses all sounds, for example while the window is minimised. Sounds that start meanwhile are skipped, except loops.</summary>
    public bool IsPaused
    {
        get => isPaused;
        set
        {
            isPaused = value;
            pausedAt = run.Clock.RealTime;
            if (!value && isWanted)
                Open();
        }
    }

    /// <summary>Plays a clip once, without an <see cref="AudioSource"/>.</summary>
    public void PlayOnce(AudioClip clip, float volume = 1)
    {
        if (volume > 0)
            Add(new Voice(clip, 0) { Volume = volume });
    }

    public void Dispose()
    {
        if (stream == null)
            return;
        SDL_DestroyAudioStream(stream);
        stream = null;
        self.Free();
    }

    /// <summary>Opens the audio device unless the game is muted. Can be called again after a device was connected.</summary>
    internal void Open()
    {
        if (run.Options.Mute || stream != null)
            return;
        isWanted = true;
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, ShortBuffer);
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Rate };
        self = GCHandle.Alloc(this);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Fill, GCHandle.ToIntPtr(self));
        if (stream == null)
        {
            self.Free();
            run.Log.Info($"[AudioDevice]The game is silent: {SDL_GetError()}");
            return;
        }
        SDL_ResumeAudioStreamDevice(stream);
    }

    internal void Add(Voice voice)
    {
        if (isPaused && !voice.Loop)
        {
            voice.EndUnheard();
            return;
        }
        lock (voices)
            voices.Add(voice);
    }

    internal void Update()
    {
        // An open audio device keeps the computer awake.
        if (isPaused && run.Clock.RealTime - pausedAt > FadeSeconds)
            Dispose();
        if (stream != null || isPaused)
            return;
        foreach (var voice in voices)
            voice.Skip(run.Clock.UnscaledDelta * Rate);
        voices.RemoveAll(static voice => voice.IsOver);
    }

    /// <summary>Fills a buffer with the next stereo samples.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (voices)
        {
            foreach (var voice in voices)
                voice.Mix(output, isPaused);
            voices.RemoveAll(static voice => voice.IsOver);
        }
        foreach (ref var sample in output)
        {
            var loud = Math.Abs(sample * Volume);
            // Soft clipping: many loud sounds at once do not crackle.
            sample = MathF.CopySign(loud <= SoftFrom ? loud : SoftFrom + (1 - SoftFrom) * MathF.Tanh((loud - SoftFrom) / (1 - SoftFrom)), sample);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint device, SDL_AudioStream* stream, int wanted, int total)
    {
        var audio = (AudioDevice)GCHandle.FromIntPtr(device).Target!;
        for (var left = wanted; left > 0; left -= audio.mixed.Length * sizeof(float))
        {
            audio.Mix(audio.mixed);
            fixed (float* samples = audio.mixed)
                SDL_PutAudioStreamData(stream, (nint)samples, audio.mixed.Length * sizeof(float));
        }
    }
}
