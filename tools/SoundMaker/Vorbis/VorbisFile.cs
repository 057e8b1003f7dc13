namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>
/// Writes a loop as a compressed file. Each frequency is rounded as much as its neighbours mask.
/// Supports only what the music needs: one block size and one channel.
/// </summary>
public static class VorbisFile
{
    public static void Write(string path, Sound sound)
    {
        var books = new Books();
        var blocks = Block.Of(sound.Samples, books);
        foreach (var block in blocks)
            Spell(block, books, (book, entry) => book.Count(entry));
        foreach (var book in books.All)
            book.Build();

        using var stream = File.Create(path);
        var file = new OggFile(stream);
        file.Add(VorbisHeaders.Sound(sound.Rate), 0, endsPage: true);
        file.Add(VorbisHeaders.Comment(), 0);
        file.Add(VorbisHeaders.Setup(books), 0, endsPage: true);
        for (var i = 0; i < blocks.Length; i++)
        {
            var position = Math.Min((long)i * Block.Half, sound.Samples.Length);
            file.Add(Pack(blocks[i], books), position, isLast: i == blocks.Length - 1);
        }
    }

    private static byte[] Pack(Block block, Books books)
    {
        // The packet type, a flag for "has a floor", and the two ends of the floor.
        var bits = new BitWriter().Write(0, 1).Write(1, 1).Write((uint)block.Floor[0], 8).Write((uint)block.Floor[1], 8);
        Spell(block, books, (book, entry) => book.Write(bits, entry));
        return bits.ToArray();
    }

    /// <summary>Calls <paramref name="use"/> for each entry of a block, in the order of the file.</summary>
    private static void Spell(Block block, Books books, Action<Codebook, int> use)
    {
        foreach (var number in block.Floor.Skip(2))
            use(books.Floor, number);
        for (var part = 0; part < block.Classes.Length; part++)
        {
            if (part % 4 == 0)
                use(books.Classes, block.Classes[part..(part + 4)].Aggregate(0, (word, kind) => word * books.Values.Length + kind));
            if (books.Values[block.Classes[part]] is not { } book)
                continue;
            for (var i = 0; i < Block.Partition; i += book.Dimensions)
                use(book, book.EntryOf(block.Values, part * Block.Partition + i));
        }
    }
}
