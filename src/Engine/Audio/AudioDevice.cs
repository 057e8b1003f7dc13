using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Mixes what plays, on a thread of its own. Without a sound device everything runs silently by the game's clock.</summary>
public sealed unsafe class AudioDevice(GameRun run) : IDisposable
{
    /// <summary>Samples a second, in two channels.</summary>
    public const int Rate = 44100;

    private const int Stretch = 256;
    private const float SoftFrom = 0.8f;
    private readonly List<Voice> voices = [];
    private readonly float[] mixed = new float[Stretch * 2];
    private SDL_AudioStream* stream;
    private GCHandle self;
    private bool isPaused;

    public float Volume { get; set; } = 1;

    /// <summary>Holds everything, as while the window is minimised.</summary>
    public bool IsPaused
    {
        get => isPaused;
        set
        {
            isPaused = value;
            if (stream == null)
                return;
            if (value)
                SDL_PauseAudioStreamDevice(stream);
            else
                SDL_ResumeAudioStreamDevice(stream);
        }
    }

    /// <summary>Plays a clip once, without a source.</summary>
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

    /// <summary>Lets the sound out of the machine, when it can and may make any.</summary>
    internal void Open()
    {
        if (run.Options.Mute)
            return;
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
        IsPaused = isPaused;
    }

    internal void Add(Voice voice)
    {
        lock (voices)
            voices.Add(voice);
    }

    internal void Update()
    {
        if (stream != null || isPaused)
            return;
        foreach (var voice in voices)
            voice.Skip(run.Clock.UnscaledDelta * Rate);
        voices.RemoveAll(static voice => voice.IsOver);
    }

    /// <summary>Mixes the next stretch of stereo samples.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (voices)
        {
            foreach (var voice in voices)
                voice.Mix(output);
            voices.RemoveAll(static voice => voice.IsOver);
        }
        foreach (ref var sample in output)
        {
            var loud = Math.Abs(sample * Volume);
            // Many sounds at once grow rounder instead of breaking off.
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
