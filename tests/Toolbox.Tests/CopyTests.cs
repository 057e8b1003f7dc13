using System.Collections;
using System.Threading;

namespace Quillmoor.Tests;

public sealed class CopyTests
{
    [Fact]
    public void A_copy_has_its_own_objects_but_shares_resources()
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

    [Fact]
    public void The_keys_of_a_copied_hashtable_are_found()
    {
        var copy = CopyUtil.DeepCopy(new Hashtable { [new Base()] = 7, ["a"] = 8 });
        Assert.Equal([7, 8], copy.Keys.Cast<object>().Select(key => copy[key]).Order());
    }

    [Fact]
    public void A_long_linked_list_is_copied_without_a_stack_overflow()
    {
        var copied = 0;
        var thread = new Thread(() => copied = CopyUtil.DeepCopy(new LinkedList<int>(Enumerable.Range(0, 20_000))).Count(), maxStackSize: 256 * 1024);
        thread.Start();
        thread.Join();
        Assert.Equal(20_000, copied);
    }

    [Fact]
    public void Objects_of_a_running_game_are_rejected()
    {
        using var host = TestHost.Create();
        object[] owners = [new ReferenceCollectorData(0, "a", new SceneObject("a"), ReferenceCollectorType.Object), new[] { new UIComponent() }, host.Run];
        Assert.All(owners, static owner => Assert.Throws<NotSupportedException>(() => CopyUtil.DeepCopy(owner)));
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

        /// <summary>An object with a finalizer.</summary>
        public WeakReference Held { get; } = new(null);

        public string Secret => secret;
    }
}
