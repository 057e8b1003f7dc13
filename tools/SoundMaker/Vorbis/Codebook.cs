namespace Quillmoor.SoundMaker.Vorbis;

/// <summary>
/// Encodes numbers below <paramref name="entries"/>. Frequent numbers take fewer bits, so all of them must be counted first and written afterwards.
/// If <paramref name="steps"/> is set, an entry combines several small values around 0. Each has that many possible values.
/// </summary>
public sealed class Codebook(int entries, int dimensions, int steps = 0)
{
    private readonly int[] counts = new int[entries];
    private readonly int[] lengths = new int[entries];
    private readonly uint[] codes = new uint[entries];

    public int Dimensions => dimensions;
    public int Highest => steps / 2;

    public void Count(int entry) => counts[entry]++;

    public void Write(BitWriter bits, int entry) => bits.Write(codes[entry], lengths[entry]);

    /// <summary>Returns the entry for the values that start at an index.</summary>
    public int EntryOf(int[] values, int start)
    {
        var entry = 0;
        for (var i = dimensions - 1; i >= 0; i--)
            entry = entry * steps + values[start + i] + Highest;
        return entry;
    }

    /// <summary>Assigns the codes after everything has been counted.</summary>
    public void Build()
    {
        FindLengths();
        FindCodes();
    }

    public void WriteHeader(BitWriter bits)
    {
        bits.Write(0x564342, 24).Write((uint)dimensions, 16).Write((uint)entries, 24).Write(0, 2);
        foreach (var length in lengths)
            bits.Write((uint)length - 1, 5);
        bits.Write(steps > 0 ? 1u : 0, 4);
        if (steps == 0)
            return;
        bits.Write(Number(-Highest), 32).Write(Number(1), 32).Write(7, 4).Write(0, 1);
        for (var i = 0; i < steps; i++)
            bits.Write((uint)i, 8);
    }

    private static uint Number(int value) => (value < 0 ? 1u << 31 : 0) | 788u << 21 | (uint)Math.Abs(value);

    /// <summary>Calculates the code lengths of a Huffman code.</summary>
    private void FindLengths()
    {
        var groups = new PriorityQueue<List<int>, (int Count, int First)>();
        for (var i = 0; i < entries; i++)
            groups.Enqueue([i], (counts[i] + 1, i));
        while (groups.Count > 1)
        {
            groups.TryDequeue(out var one, out var rarest);
            groups.TryDequeue(out var other, out var next);
            foreach (var entry in one!.Concat(other!))
                lengths[entry]++;
            groups.Enqueue([.. one!, .. other!], (rarest.Count + next.Count, Math.Min(rarest.First, next.First)));
        }
    }

    /// <summary>Gives each entry the lowest free code of its length, as decoders expect.</summary>
    private void FindCodes()
    {
        var free = new uint?[33];
        free[0] = 0;
        for (var i = 0; i < entries; i++)
        {
            var length = lengths[i];
            var from = length;
            while (free[from] == null)
                from--;
            var code = free[from]!.Value;
            free[from] = null;
            for (var j = from + 1; j <= length; j++)
                free[j] = code + (1u << (32 - j));
            for (var bit = 0; bit < length; bit++)
                codes[i] |= (code >> (31 - bit) & 1) << bit;
        }
    }
}
