namespace Quillmoor.SoundMaker.Vorbis;

public sealed class Books
{
    public readonly Codebook Floor = new(Vorbis.Floor.Range, 1);

    /// <summary>Each entry contains the classes of four partitions.</summary>
    public readonly Codebook Classes = new(625, 4);

    /// <summary>The codebook of each class. The largest value of a partition determines its class. Class 0 has only zeros and needs no codebook.</summary>
    public readonly Codebook?[] Values = [null, new(81, 4, 3), new(25, 2, 5), new(169, 2, 13), new(127, 1, 127)];

    public IEnumerable<Codebook> All => [Floor, Classes, .. Values.OfType<Codebook>()];

    public int HighestValue => Values[^1]!.Highest;

    public int ClassOf(int largest) => Array.FindIndex(Values, book => largest <= (book?.Highest ?? 0));
}
