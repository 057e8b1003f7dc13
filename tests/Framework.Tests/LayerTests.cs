namespace Quillmoor.Tests;

public sealed class LayerTests
{
    [Theory]
    [InlineData("Default", 1)]
    [InlineData("UI", 32)]
    [InlineData("Water", int.MinValue)]
    public void A_layer_mask_is_changed_by_layer_name(string name, int bit)
    {
        Assert.Equal(bit, LayerUtil.MaskOf(name));
        Assert.Equal(-1, LayerUtil.AddLayer(LayerUtil.InverseMaskOf(name), name));
        Assert.Equal(6 & ~bit, LayerUtil.RemoveLayer(6 | bit, name));
        Assert.Equal(6 ^ bit, LayerUtil.ToggleLayer(6, name));
    }
}
