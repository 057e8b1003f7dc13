namespace Quillmoor.Tests;

public sealed class DeviceTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    [Fact]
    public void Operations_are_measured_even_if_they_throw()
    {
        ProfilerUtil.Sample("load", static () => { });
        Assert.Throws<FormatException>(() => ProfilerUtil.Sample("load", static () => throw new FormatException()));
        ProfilerUtil.Enabled = false;
        ProfilerUtil.Sample("load", static () => { });
        Assert.Null(ProfilerUtil.CreateSampler("load"));
        Assert.Equal(2, ProfilerUtil.Samplers["load"].Count);
    }

    [Fact]
    public void The_device_id_is_stored_and_a_local_server_is_reachable()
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
    public void Assets_of_which_only_the_name_is_known_are_found_by_extension(LoadKind kind, string? name) =>
        Assert.Equal(name, (ResourcesLoader.Instance.SyncLoadTypeAsset("stone", kind) as DataAsset)?.Name);

    public void Dispose() => host.Dispose();
}
