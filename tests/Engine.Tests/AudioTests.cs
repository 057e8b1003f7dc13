/*
 * Checks sound in two ways: by advancing the host's time to see when a source ends, and by pulling
 * samples from Mix to inspect the signal. Mix fills interleaved stereo, so 512 floats are 256
 * frames. Scene objects get no host as an argument, so each test creates its host before them.
 */
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class AudioTests
{
    /// <summary>
    /// Each value reveals its position in the clip. The last is 440 * 64 = 28160, which still fits
    /// a short.
    /// </summary>
    private static readonly short[] Rising = [.. Enumerable.Range(0, 441).Select(i => (short)(i * 64))];

    [Fact]
    public void A_muted_source_ends_after_the_length_of_its_clip()
    {
        using var host = TestHost.Create();
        var source = new SceneObject("sound").Add<AudioSource>();
        // As many samples as the device plays per second, so the clip lasts one second.
        source.Clip = new AudioClip("second", new short[AudioDevice.Rate]);
        source.Play(delay: 0.5);
        host.Advance(1.4);
        Assert.True(source.IsPlaying);
        source.Pause();
        Assert.False(source.IsPlaying);
        // Paused time must not count. The end is due at 0.5 + 1 = 1.5 seconds: 1.4 have passed
        // before the pause, 1.45 and 1.55 at the two checks after it.
        host.Advance(5);
        source.Play();
        host.Advance(0.05);
        Assert.True(source.IsPlaying);
        host.Advance(0.1);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        host.Advance(10);
        Assert.True(source.IsPlaying);
        source.Clip = null;
        Assert.False(source.IsPlaying);
    }

    /// <summary>
    /// The expected value is a clip position. Frame 441 of the loop wraps to 0. At pitch 2, frame
    /// 100 reads position 200. At pitch 0.5, frame 883 reads 441.5, which wraps to 0.5, halfway
    /// between two samples.
    /// </summary>
    [Theory]
    [InlineData(1f, true, 441, 0)]
    [InlineData(1f, false, 100, 100)]
    [InlineData(2f, false, 100, 200)]
    [InlineData(0.5f, true, 883, 0.5)]
    public void Loops_are_seamless_and_pitch_changes_the_speed(float pitch, bool loop, int sample, double expected)
    {
        using var host = TestHost.Create();
        var source = new SceneObject("sound").Add<AudioSource>();
        (source.Clip, source.Loop, source.Pitch) = (new AudioClip("rising", Rising), loop, pitch);
        source.Play();
        var output = new float[2000];
        // A loop fades in during the first call of `Mix`.
        host.Run.Audio.Mix(output.AsSpan(0, 2));
        host.Run.Audio.Mix(output.AsSpan(2));
        Assert.Equal(expected * 64 / 32768, output[sample * 2], 1e-5);
        Assert.Equal(output[sample * 2], output[sample * 2 + 1]);
        // The 1000 mixed frames outlast the 441 samples at pitch 1 and 2, so a source without a
        // loop has ended.
        Assert.Equal(loop, source.IsPlaying);
    }

    [Fact]
    public void Many_loud_sounds_stay_within_bounds_and_a_stopped_one_fades_out()
    {
        using var host = TestHost.Create();
        var loud = new AudioClip("loud", [.. Enumerable.Repeat(short.MaxValue, 2000)]);
        // With the source below, six signals near full scale overlap. Their plain sum would be
        // about 6, yet the output must stay at or below 1.
        for (var i = 0; i < 5; i++)
            host.Run.Audio.PlayOnce(loud);
        var source = new SceneObject("sound").Add<AudioSource>();
        source.Clip = loud;
        source.Play();
        var output = new float[512];
        host.Run.Audio.Mix(output);
        Assert.All(output, sample => Assert.InRange(sample, 0.9f, 1f));

        // A new host, so that the source is heard alone.
        using var other = TestHost.Create();
        source = new SceneObject("sound").Add<AudioSource>();
        source.Clip = loud;
        source.Play();
        other.Run.Audio.Mix(output);
        source.Stop();
        other.Run.Audio.Mix(output);
        // A plain Stop fades within one buffer: loud at its start, almost zero at its end, then
        // exact silence.
        Assert.InRange(output[0], 0.8f, 1f);
        Assert.InRange(output[^1], 0f, 0.02f);
        other.Run.Audio.Mix(output);
        Assert.All(output, sample => Assert.Equal(0, sample));

        source.Play();
        other.Run.Audio.Mix(output);
        // The fade lasts 512 frames, which is two buffers, so the volume is half after the first
        // and zero after the second.
        source.Stop(fade: 512.0 / AudioDevice.Rate);
        other.Run.Audio.Mix(output);
        Assert.Equal(0.5f, output[^1], 0.02f);
        other.Run.Audio.Mix(output);
        Assert.Equal(0, output[^1], 0.02f);
    }

    [Fact]
    public void Sounds_started_during_a_pause_are_dropped_and_the_others_continue_after_it()
    {
        using var host = TestHost.Create();
        var loud = new AudioClip("loud", [.. Enumerable.Repeat(short.MaxValue, 4000)]);
        host.Run.Audio.PlayOnce(loud, 0.5f);
        Assert.Equal((0.5f, 0.5f), Ends());
        host.Run.Audio.IsPaused = true;
        // Kept sounds would push the level after the pause far above the 0.5 of the first one.
        for (var i = 0; i < 9; i++)
            host.Run.Audio.PlayOnce(loud);
        var (first, last) = Ends();
        Assert.InRange(first, 0.45f, 0.5f);
        Assert.InRange(last, 0, 0.01f);
        Assert.Equal((0, 0), Ends());
        host.Run.Audio.IsPaused = false;
        Assert.InRange(Ends().Last, 0.45f, 0.5f);

        (float First, float Last) Ends()
        {
            // Each call consumes 256 frames, so the order of the calls matters: full level,
            // fade-out, silence, then the continued sound.
            var output = new float[512];
            host.Run.Audio.Mix(output);
            return (MathF.Round(output[0], 3), MathF.Round(output[^1], 3));
        }
    }

    [Theory]
    [InlineData("RIFF....WAVE")]
    [InlineData("RIFF....WAVEfmt \u0010\0\0\0\u0001\0\u0001\0\u0044\0\0\0........\b\0data\u0004\0\0\0abcd")]
    [InlineData("no sound at all")]
    public void A_damaged_sound_file_is_logged_and_returns_null(string bytes)
    {
        var content = TemporaryFolder.Create();
        // The cast turns each character into one byte, so escapes such as \0 can write binary
        // header fields.
        File.WriteAllBytes(Path.Combine(content, "bad.wav"), [.. bytes.Select(c => (byte)c)]);
        using var host = TestHost.Create(content: content);
        Assert.Null(host.Run.Resources.Load<AudioClip>("bad"));
        Assert.Single(host.Lines, line => line.Kind == LogKind.Error);
    }
}
