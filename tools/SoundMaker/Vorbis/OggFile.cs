namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>Writes packets into pages with checksums.</summary>
public sealed class OggFile(Stream stream)
{
    private const int Serial = 1;
    private readonly List<byte> sizes = [];
    private readonly List<byte> body = [];
    private int pages;

    /// <summary>Adds a packet. <paramref name="position"/> is the number of samples up to its end.</summary>
    public void Add(byte[] packet, long position, bool endsPage = false, bool isLast = false)
    {
        for (var rest = packet.Length; rest >= 0; rest -= 255)
            sizes.Add((byte)Math.Min(rest, 255));
        body.AddRange(packet);
        if (endsPage || isLast || sizes.Count > 200)
            Flush(position, isLast);
    }

    private void Flush(long position, bool isLast)
    {
        using var page = new MemoryStream();
        using var writer = new BinaryWriter(page);
        writer.Write("OggS"u8);
        writer.Write((byte)0);
        writer.Write((byte)((pages == 0 ? 2 : 0) + (isLast ? 4 : 0)));
        writer.Write(position);
        writer.Write(Serial);
        writer.Write(pages++);
        writer.Write(0);
        writer.Write((byte)sizes.Count);
        writer.Write([.. sizes]);
        writer.Write([.. body]);
        var bytes = page.ToArray();
        BitConverter.TryWriteBytes(bytes.AsSpan(22), Sum(bytes));
        stream.Write(bytes);
        sizes.Clear();
        body.Clear();
    }

    private static uint Sum(byte[] bytes)
    {
        var sum = 0u;
        foreach (var value in bytes)
        {
            sum ^= (uint)value << 24;
            for (var bit = 0; bit < 8; bit++)
                sum = sum << 1 ^ (sum >> 31) * 0x04c11db7;
        }
        return sum;
    }
}
