namespace Quillmoor.Tests;

public sealed class CopyTests
{
    [Fact]
    public void A_copy_has_its_own_objects()
    {
        var original = new Card("secret") { Places = { ["a"] = 7 } };
        original.Others.AddRange([original, new Card("other")]);
        var copy = CopyUtil.DeepCopy(original);
        Assert.Equal(("secret", 7, "other"), (copy.Secret, copy.Places["a"], copy.Others[1].Secret));
        Assert.Same(copy, copy.Others[0]);
        Assert.NotSame(original.Others[1], copy.Others[1]);
    }

    [Fact]
    public void Objects_of_derived_classes_are_copied()
    {
        object[] things = [new Card("secret"), 7, "text", new List<Card> { new("other") }];
        var copy = CopyUtil.DeepCopy(things);
        Assert.Equal(("secret", 7, "text", "other"), (((Card)copy[0]).Secret, copy[1], copy[2], ((List<Card>)copy[3])[0].Secret));
    }

    [Fact]
    public void Objects_of_a_running_game_are_rejected()
    {
        using var host = TestHost.Create();
        object[] owners = [new ReferenceCollectorData(0, "a", new SceneObject("a"), ReferenceCollectorType.Object), new[] { new UIComponent() }, host.Run];
        Assert.All(owners, static owner => Assert.ThrowsAny<Exception>(() => CopyUtil.DeepCopy(owner)));
    }

    [Serializable]
    private sealed class Card(string secret)
    {
        public string Secret { get; } = secret;

        public List<Card> Others { get; } = [];

        public Dictionary<string, int> Places { get; } = [];
    }
}
