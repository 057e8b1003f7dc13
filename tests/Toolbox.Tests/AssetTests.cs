namespace Quillmoor.Tests;

public sealed class AssetTests
{
    [Fact]
    public void The_cached_assets_of_a_view_are_unloaded_with_it()
    {
        using var host = TestHost.Create();
        var view = new TestView();
        view.Init();
        Assert.Equal("A short text.", view.Load()?.Text.Trim());
        Assert.True(ResMgr.Instance.HasCache("Text/note"));
        view.Dispose();
        Assert.False(ResMgr.Instance.HasCache("Text/note"));
    }

    private sealed class TestView : BaseAssetView
    {
        public TextAsset? Load() => AssetLoader.SyncLoadCacheAsset<TextAsset>("Text/note", LoadKind.TextFile);

        protected override void AddListeners() { }

        protected override void RemoveListeners() { }
    }
}
