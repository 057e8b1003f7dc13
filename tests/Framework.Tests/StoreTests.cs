namespace Quillmoor.Tests;

public sealed class StoreTests : IDisposable
{
    private readonly string home = TemporaryFolder.Create();
    private HeadlessHost host;

    public StoreTests() => host = TestHost.Create(home);

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_bool_is_stored_as_one_or_two()
    {
        PrefsUtil.WriteBool("off", false);
        PrefsUtil.WriteInt("zero", 0);
        Restart();
        Assert.Equal(2, PrefsUtil.ReadInt("off"));
        Assert.Equal([false, false, true], new[] { "off", "zero", "lost" }.Select(static key => PrefsUtil.ReadBool(key, true)));
        Assert.Equal((0, null), (PrefsUtil.ReadObject<int>("absent"), PrefsUtil.ReadObject<string>("absent")));
    }

    [Fact]
    public void A_red_dot_turns_its_ancestors_red_and_survives_a_restart()
    {
        var seen = new List<uint>();
        var (root, middle, leaf, other) = (Node(1), Node(2), Node(3), Node(4));
        middle.SetParent(root);
        leaf.SetParent(middle);
        other.SetParent(middle);

        leaf.SetRed(true);
        other.SetRed(true);
        leaf.SetRed(false);
        Assert.Equal([3, 2, 1, 4, 3], seen);
        Restart();
        Assert.Equal([true, true, true], new uint[] { 1, 2, 3 }.Select(static id => RedDotDispatcher.Instance.GetNode(id).IsRed));

        PrefsUtil.WriteString("RedDotDispatcher_beforeRedDotRecords", "{broken");
        Restart();
        Assert.False(RedDotDispatcher.Instance.GetNode(1).IsRed);

        RedDotNode Node(uint id)
        {
            RedDotDispatcher.Instance.AddListener(id, node => seen.Add(node.MsgId));
            return RedDotDispatcher.Instance.GetNode(id);
        }
    }

    [Fact]
    public void No_parent_stays_red_if_a_listener_turns_the_dot_off()
    {
        var (root, leaf) = (RedDotDispatcher.Instance.GetNode(1), RedDotDispatcher.Instance.GetNode(2));
        leaf.SetParent(root);
        RedDotDispatcher.Instance.AddListener(2, static node => node.SetRed(false));
        leaf.SetRed(true);
        Assert.Equal((false, false), (leaf.IsRed, root.IsRed));
    }

    private void Restart()
    {
        host.Dispose();
        host = TestHost.Create(home);
    }
}
