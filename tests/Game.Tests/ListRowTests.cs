using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ListRowTests
{
    [Fact]
    public void Each_cell_of_a_list_creates_its_row_once()
    {
        using var host = TestGame.CreateRun();
        Game.Start(host.Run);
        var list = new UIList { DefaultItem = "G010_setting/btn_languageSelect", Size = new System.Numerics.Vector2(272, 400) };
        host.Run.UI.AddChild(list);

        var rows = list.ShowRows<Row>(new[] { "en", "ms" });
        host.Advance(0.1);
        Assert.Same(rows, list.ShowRows<Row>(new[] { "de", "fr" }));
        host.Advance(0.1);

        Assert.Equal(["0 de", "1 fr"], rows.Items.Select(static row => row.Shown));
        Assert.Equal([1, 1], rows.Items.Select(static row => row.Created));
        Assert.Empty(host.Errors());

        list.ShowRows<Row>(new object[] { 5 });
        host.Advance(0.1);
        Assert.Contains(nameof(InvalidCastException), Assert.Single(host.Errors()), StringComparison.Ordinal);
    }

    private sealed class Row : BaseItem<UIButton, string>
    {
        public string Shown { get; private set; } = "";

        public int Created { get; private set; }

        public override void Refresh() => Shown = $"{Index} {Data}";

        protected override void OnCreate() => Created += View == null ? 100 : 1;
    }
}
