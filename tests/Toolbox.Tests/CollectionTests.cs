namespace Quillmoor.Tests;

public sealed class CollectionTests
{
    [Fact]
    public void A_deferred_list_changes_only_when_changes_are_applied()
    {
        Item[] items = [new("a"), new("b"), new("c"), new("d")];
        var list = new DeferredList<Item>();
        list.AddRange(items[..3]);
        foreach (var item in list)
        {
            list.RemoveLater(items[1]);
            if (item == items[0])
                list.AddLater(items[3]);
        }
        Assert.Equal(items[..3], list);
        list.ApplyChanges();
        Assert.Equal([items[0], items[2], items[3]], list);
        list.RemoveAtIndex(1);
        list.ApplyChanges();
        Assert.Equal([items[0], items[3]], list);
    }

    [Fact]
    public void Flags_are_set_and_read()
    {
        var set = new FlagSet64(0b1000);
        Assert.Equal((0b1011, 0b1001, 0b1000), (set.Add(0b11), set.Remove(0b10), set.Modify(remove: true, 0b1)));
        Assert.Equal((true, false), (set.Has(0b1100), set.Has(0)));
        var bits = new BitFlags(3);
        bits.SetLast(2, true);
        Assert.Equal((false, true), (bits.AllSet, bits.AnySet));
        bits.Set(0, true);
        Assert.True(bits.AllSet);
        Assert.Throws<ArgumentOutOfRangeException>(() => bits.SetLast(4, false));
        Assert.Equal((true, false), (new BitFlags(0).AllSet, new BitFlags(0).AnySet));
    }

    [Fact]
    public void Changed_arrays_are_new_arrays()
    {
        int[] numbers = [1, 2, 3, 2];
        Assert.Equal([1, 3, 2], IntArrayUtil.Remove(numbers, 2));
        Assert.Same(numbers, IntArrayUtil.Remove(numbers, 5));
        Assert.Equal([7], IntArrayUtil.Add([], 7));
        IntArrayUtil.Set(numbers, 4, 9);
        IntArrayUtil.Set(numbers, 0, 9);
        Assert.True(IntArrayUtil.Check(numbers, 0, 9));
    }

    private sealed record Item(string Name) : IECSObject
    {
        public bool Enabled { get; set; }
    }
}
