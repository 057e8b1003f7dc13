namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>Writes numbers as bits, the lowest bit first.</summary>
public sealed class BitWriter
{
    private readonly List<byte> bytes = [];
    private int free;

    public byte[] ToArray() => [.. bytes];

    public BitWriter Write(uint value, int bits)
    {
        for (; bits > 0; bits--, value >>= 1)
        {
            if (free == 0)
            {
                bytes.Add(0);
                free = 8;
            }
            bytes[^1] |= (byte)((value & 1) << (8 - free--));
        }
        return this;
    }

    public BitWriter Write(string text)
    {
        foreach (var letter in text)
            Write(letter, 8);
        return this;
    }
}
