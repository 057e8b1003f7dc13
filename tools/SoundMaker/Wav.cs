using System.Text;

namespace Quillmoor.SoundMaker;

/// <summary>Reads and writes WAV files with 16 bits and one channel.</summary>
public static class Wav
{
    private const int Header = 44;

    public static void Write(string path, Sound sound)
    {
        using var writer = new BinaryWriter(File.Create(path), Encoding.ASCII);
        var size = sound.Samples.Length * 2;
        writer.Write("RIFF"u8);
        writer.Write(Header - 8 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(sound.Rate);
        writer.Write(sound.Rate * 2);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        foreach (var sample in sound.Samples)
            writer.Write((short)Math.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }

    public static (int Rate, double[] Samples) Read(string path)
    {
        var bytes = File.ReadAllBytes(path);
        var samples = new double[(bytes.Length - Header) / 2];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = BitConverter.ToInt16(bytes, Header + i * 2) / (double)short.MaxValue;
        return (BitConverter.ToInt32(bytes, 24), samples);
    }
}
