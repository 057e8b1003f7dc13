namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>The three packets before the audio data.</summary>
public static class VorbisHeaders
{
    private const int PostsPerGroup = 8;

    public static byte[] Sound(int rate)
    {
        var bits = Start(1).Write(0, 32).Write(1, 8).Write((uint)rate, 32);
        bits.Write(0, 32).Write(0, 32).Write(0, 32);
        return bits.Write(Block.Bits, 4).Write(Block.Bits, 4).Write(1, 8).ToArray();
    }

    public static byte[] Comment() => Start(3).Write(0, 32).Write(0, 32).Write(1, 8).ToArray();

    public static byte[] Setup(Books books)
    {
        var bits = Start(5).Write((uint)books.All.Count() - 1, 8);
        foreach (var book in books.All)
            book.WriteHeader(bits);
        bits.Write(0, 6).Write(0, 16);
        WriteFloor(bits);
        WriteValues(bits, books);
        // One mapping, one mode and the final bit.
        bits.Write(0, 6).Write(0, 16).Write(0, 2).Write(0, 2).Write(0, 24);
        return bits.Write(0, 6).Write(0, 1).Write(0, 32).Write(0, 8).Write(1, 1).ToArray();
    }

    /// <summary>Writes the floor: groups of points in one class, all encoded with the first codebook.</summary>
    private static void WriteFloor(BitWriter bits)
    {
        var groups = (Block.Posts.Length - 2) / PostsPerGroup;
        bits.Write(0, 6).Write(1, 16).Write((uint)groups, 5).Write(0, 4 * groups);
        bits.Write(PostsPerGroup - 1, 3).Write(0, 2).Write(1, 8);
        bits.Write(0, 2).Write(Block.Bits - 1, 4);
        foreach (var post in Block.Posts.Skip(2))
            bits.Write((uint)post, Block.Bits - 1);
    }

    /// <summary>Writes the residue: class 0 has no codebook, each of the others has one.</summary>
    private static void WriteValues(BitWriter bits, Books books)
    {
        bits.Write(0, 6).Write(1, 16).Write(0, 24).Write(Block.Half, 24).Write(Block.Partition - 1, 24);
        bits.Write((uint)books.Values.Length - 1, 6).Write(1, 8);
        foreach (var book in books.Values)
            bits.Write(book == null ? 0u : 1, 3).Write(0, 1);
        for (var i = 1; i < books.Values.Length; i++)
            bits.Write((uint)i + 1, 8);
    }

    private static BitWriter Start(uint kind) => new BitWriter().Write(kind, 8).Write("vorbis");
}
