namespace Quillmoor.Tests;

public sealed class CopyTests
{
    [Fact]
    public void A_copy_shares_nothing_that_could_change_and_keeps_all_else()
    {
        var original = new Sub("secret") { Time = new DateTime(2021, 11, 3, 15, 4, 5), Places = { [new Base()] = 7 }, Grid = new[,] { { new Base() } } };
        original.Others.AddRange([original, new Sub("other")]);
        var copy = CopyUtil.DeepCopy(original);
        Assert.Equal(("secret", original.Time), (copy.Secret, copy.Time));
        Assert.Same(copy, copy.Others[0]);
        Assert.Equal("other", Assert.IsType<Sub>(copy.Others[1]).Secret);
        Assert.NotSame(original.Others[1], copy.Others[1]);
        var key = Assert.Single(copy.Places.Keys);
        Assert.Equal((7, false), (copy.Places[key], original.Places.ContainsKey(key)));
        Assert.NotSame(original.Grid[0, 0], copy.Grid[0, 0]);
        Assert.Same(original.Held, copy.Held);
    }

    private class Base
    {
        public List<Base> Others { get; } = [];
    }

    private sealed class Ranks : Dictionary<Base, int>;

    private sealed class Sub(string secret) : Base
    {
        private readonly string secret = secret;

        public DateTime Time { get; init; }

        public Ranks Places { get; } = [];

        public Base[,] Grid { get; init; } = new Base[0, 0];

        /// <summary>Has a finalizer.</summary>
        public WeakReference Held { get; } = new(null);

        public string Secret => secret;
    }
}
