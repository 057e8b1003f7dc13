using System.Buffers.Binary;
using NVorbis;

namespace Quillmoor.Engine;

/// <summary>Decoded audio. Music can start to play while the rest of it is being decoded.</summary>
public sealed class AudioClip
{
    private const int Block = 8192;
    private int ready;

    public AudioClip(string name, short[] samples, int channels = 1, int rate = AudioDevice.Rate) : this(name, channels, rate, samples)
    {
        ready = Length;
    }

    private AudioClip(string name, int channels, int rate, short[] samples)
    {
        if (channels is not (1 or 2) || rate is < 8000 or > 192000)
            throw new FormatException($"{channels} channels at {rate} Hz");
        (Name, Channels, Rate, Samples, Length) = (name, channels, rate, samples, samples.Length / channels);
    }

    public string Name { get; }

    public double Seconds => (double)Length / Rate;

    internal int Channels { get; }

    internal int Rate { get; }

    internal short[] Samples { get; }

    /// <summary>Number of samples in each channel.</summary>
    internal int Length { get; }

    /// <summary>Number of samples per channel that are decoded.</summary>
    internal int Ready => Volatile.Read(ref ready);

    public override string ToString() => Name;

    /// <summary>Reads a WAV file with 16 bits per sample.</summary>
    internal static AudioClip ReadWave(string name, byte[] file)
    {
        var (channels, rate) = (0, 0);
        // The header is "RIFF", a length and "WAVE". Each chunk after it starts with a name and a length.
        for (var at = 12; at + 8 <= file.Length;)
        {
            var chunk = file.AsSpan(at, 4);
            var size = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(at + 4));
            at += 8;
            if (size < 0)
                break;
            var data = file.AsSpan(at, Math.Min(size, file.Length - at));
            if (chunk.SequenceEqual("fmt "u8) && data.Length >= 16)
            {
                if (data[0] != 1 || data[14] != 16)
                    throw new FormatException("only 16 bit samples can be read");
                (channels, rate) = (data[2], BinaryPrimitives.ReadInt32LittleEndian(data[4..]));
            }
            else if (chunk.SequenceEqual("data"u8) && channels > 0)
            {
                var samples = new short[data.Length / 2 / channels * channels];
                for (var i = 0; i < samples.Length; i++)
                    samples[i] = BinaryPrimitives.ReadInt16LittleEndian(data[(i * 2)..]);
                return new AudioClip(name, samples, channels, rate);
            }
            at += data.Length + (size & 1);
        }
        throw new FormatException("the file contains no sound");
    }

    /// <summary>Opens an Ogg Vorbis file, and decodes and closes it on another thread.</summary>
    internal static AudioClip ReadVorbis(string name, Stream file)
    {
        var reader = new VorbisReader(file, closeOnDispose: true);
        if (reader.TotalSamples == 0)
        {
            reader.Dispose();
            throw new FormatException("the file contains no sound");
        }
        var clip = new AudioClip(name, reader.Channels, reader.SampleRate, new short[checked((int)reader.TotalSamples * reader.Channels)]);
        Task.Run(() => GameRun.Current.Guard(() => clip.Decode(reader), name));
        return clip;
    }

    private void Decode(VorbisReader reader)
    {
        try
        {
            var block = new float[Block * Channels];
            for (var done = 0; done < Samples.Length;)
            {
                var count = Math.Min(reader.ReadSamples(block, 0, block.Length), Samples.Length - done);
                if (count <= 0)
                    break;
                for (var i = 0; i < count; i++)
                    Samples[done + i] = (short)(Math.Clamp(block[i], -1, 1) * short.MaxValue);
                done += count;
                Volatile.Write(ref ready, done / Channels);
            }
        }
        finally
        {
            // The rest of a damaged file is silent.
            Volatile.Write(ref ready, Length);
            reader.Dispose();
        }
    }
}
