namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>
/// Writes a loop small: a spectrum for every hop of samples, each frequency rounded as coarsely as its neighbours hide.
/// One size of blocks and one channel are all that the music needs.
/// </summary>
public static class VorbisFile
{
    private const int BlockBits = 11;
    private const int Half = 1 << (BlockBits - 1);
    private const int Partition = 16;
    private const int PostsPerGroup = 8;

    /// <summary>How far below its neighbours the rounding of a frequency lies, and the level that nobody hears.</summary>
    private const double Coarseness = 0.15, Silence = 0.00002;

    private static readonly int[] Posts =
        [0, Half, 3, 6, 9, 13, 17, 22, 28, 35, 43, 52, 63, 76, 91, 109, 131, 157, 188, 225, 270, 324, 389, 467, 560, 690];

    private sealed record Block(int[] Floor, int[] Values, int[] Classes);

    private sealed class Books
    {
        public readonly Codebook Floor = new(Vorbis.Floor.Range, 1);
        public readonly Codebook Classes = new(625, 4);

        /// <summary>By class: the largest value of a partition chooses. A partition of zeros needs none.</summary>
        public readonly Codebook?[] Values = [null, new(81, 4, 3), new(25, 2, 5), new(169, 2, 13), new(127, 1, 127)];

        public IEnumerable<Codebook> All => [Floor, Classes, .. Values.OfType<Codebook>()];
    }

    public static void Write(string path, Sound sound)
    {
        var books = new Books();
        var blocks = Round(sound.Samples, books);
        foreach (var block in blocks) Spell(block, books, (book, entry) => book.Count(entry));
        foreach (var book in books.All) book.Build();

        using var stream = File.Create(path);
        var file = new OggFile(stream);
        file.Add(Start(1).Write(0, 32).Write(1, 8).Write((uint)sound.Rate, 32).Write(0, 32).Write(0, 32).Write(0, 32).Write(BlockBits, 4).Write(BlockBits, 4).Write(1, 8).ToArray(), 0, endsPage: true);
        file.Add(Start(3).Write(0, 32).Write(0, 32).Write(1, 8).ToArray(), 0);
        file.Add(Setup(books), 0, endsPage: true);
        for (var i = 0; i < blocks.Count; i++)
        {
            // Kind of packet, then "this block has a floor".
            var bits = new BitWriter().Write(0, 1).Write(1, 1).Write((uint)blocks[i].Floor[0], 8).Write((uint)blocks[i].Floor[1], 8);
            Spell(blocks[i], books, (book, entry) => book.Write(bits, entry));
            file.Add(bits.ToArray(), Math.Min((long)i * Half, sound.Samples.Length), isLast: i == blocks.Count - 1);
        }
    }

    private static List<Block> Round(double[] samples, Books books)
    {
        var spectrum = new Spectrum(Half * 2);
        var floor = new Floor(Posts);
        var order = Posts.Order().ToArray();
        var highest = books.Values[^1]!.Highest;
        return [.. Enumerable.Range(0, (samples.Length + Half - 1) / Half + 1).AsParallel().AsOrdered().Select(Take)];

        Block Take(int index)
        {
            var levels = spectrum.Of(samples, index * Half % samples.Length);
            var (numbers, curve) = floor.Fit(Hidden(levels, order));
            var values = levels.Select((level, i) => Math.Clamp((int)Math.Round(level / curve[i]), -highest, highest)).ToArray();
            var classes = values.Chunk(Partition).Select(part => part.Max(Math.Abs)).Select(most => Array.FindIndex(books.Values, book => most <= (book?.Highest ?? 0)));
            return new(numbers, values, [.. classes]);
        }
    }

    /// <summary>The rounding that stays unheard at each post: loud frequencies also hide their neighbours, higher ones more.</summary>
    private static double[] Hidden(double[] levels, int[] order)
    {
        var hidden = new double[order.Length];
        for (var i = 0; i < order.Length; i++)
        {
            int from = order[Math.Max(i - 1, 0)], to = order[Math.Min(i + 1, order.Length - 1)];
            hidden[i] = Math.Sqrt(levels[from..to].Sum(level => level * level) / (to - from));
        }

        for (var i = 1; i < order.Length; i++) hidden[i] = Math.Max(hidden[i], hidden[i - 1] * 0.2);
        for (var i = order.Length - 2; i >= 0; i--) hidden[i] = Math.Max(hidden[i], hidden[i + 1] * 0.05);
        return [.. Posts.Select(post => Math.Max(hidden[Array.IndexOf(order, post)] * Coarseness, Silence))];
    }

    /// <summary>Names every entry of a block in the order of the file.</summary>
    private static void Spell(Block block, Books books, Action<Codebook, int> use)
    {
        foreach (var number in block.Floor.Skip(2)) use(books.Floor, number);
        for (var part = 0; part < block.Classes.Length; part++)
        {
            if (part % 4 == 0) use(books.Classes, block.Classes.Skip(part).Take(4).Aggregate(0, (word, kind) => word * 5 + kind));
            if (books.Values[block.Classes[part]] is not { } book) continue;
            for (var i = 0; i < Partition; i += book.Dimensions) use(book, book.EntryOf(block.Values, part * Partition + i));
        }
    }

    private static BitWriter Start(uint kind) => new BitWriter().Write(kind, 8).Write("vorbis");

    private static byte[] Setup(Books books)
    {
        var bits = Start(5).Write((uint)books.All.Count() - 1, 8);
        foreach (var book in books.All) book.WriteHeader(bits);
        bits.Write(0, 6).Write(0, 16);

        // One floor: groups of posts of one class, all written with the first book.
        var groups = (Posts.Length - 2) / PostsPerGroup;
        bits.Write(0, 6).Write(1, 16).Write((uint)groups, 5).Write(0, 4 * groups).Write(PostsPerGroup - 1, 3).Write(0, 2).Write(1, 8).Write(0, 2).Write(BlockBits - 1, 4);
        foreach (var post in Posts.Skip(2)) bits.Write((uint)post, BlockBits - 1);

        // One kind of values: five classes, the first without a book, the others with one each.
        bits.Write(0, 6).Write(1, 16).Write(0, 24).Write(Half, 24).Write(Partition - 1, 24).Write((uint)books.Values.Length - 1, 6).Write(1, 8);
        foreach (var book in books.Values) bits.Write(book == null ? 0u : 1, 3).Write(0, 1);
        for (var i = 1; i < books.Values.Length; i++) bits.Write((uint)i + 1, 8);

        // One mapping of them, one mode, and the closing bit.
        bits.Write(0, 6).Write(0, 16).Write(0, 2).Write(0, 2).Write(0, 24);
        return bits.Write(0, 6).Write(0, 1).Write(0, 32).Write(0, 8).Write(1, 1).ToArray();
    }
}
