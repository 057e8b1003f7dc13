namespace Quillmoor.Tests;

public sealed class DeviceTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    [Fact]
    public void Work_is_measured_by_name_also_when_it_fails()
    {
        ProfilerUtil.Sample("load", static () => { });
        Assert.Throws<FormatException>(() => ProfilerUtil.Sample("load", static () => throw new FormatException()));
        ProfilerUtil.Enabled = false;
        ProfilerUtil.Sample("load", static () => { });
        Assert.Null(ProfilerUtil.CreateSampler("load"));
        Assert.Equal(2, ProfilerUtil.Samplers["load"].Count);
    }

    [Fact]
    public void A_device_keeps_its_made_up_id_and_reaches_a_server_on_itself()
    {
        Assert.Equal((32, DeviceFacts.DeviceId), (DeviceFacts.DeviceId.Length, DeviceFacts.DeviceId));
        Assert.NotEqual("", DeviceFacts.GetDeviceIdentifier().Trim('0'));
        DeviceFacts.Instance.IsServerHere = static () => true;
        Assert.True(DeviceFacts.Instance.IsLocalAreaNetwork);
        DeviceFacts.Instance.IsNetworkLost = true;
        Assert.False(DeviceFacts.Instance.IsNetworkReachable);
    }

    [Theory]
    [InlineData(LoadKind.Material, "stone")]
    [InlineData(LoadKind.Shader, null)]
    [InlineData(LoadKind.DataAsset, null)]
    public void Kinds_of_which_only_the_name_counts_are_found_by_their_files(LoadKind kind, string? name) =>
        Assert.Equal(name, (ResourcesLoader.Instance.SyncLoadTypeAsset("stone", kind) as DataAsset)?.Name);

    public void Dispose() => host.Dispose();
}
