namespace Quillmoor;

/// <summary>The channel of the game.</summary>
public static class Channel
{
    /// <summary>Provides the facts about the device and the services of the platform.</summary>
    public static BaseChannel Current => State.Channel ?? throw new InvalidOperationException("The channel is not started.");

    public static bool IsRelease => State.IsRelease;

    public static ServerEnv ServerEnv => State.ServerEnv;

    private static ChannelState State => GameRun.Current.Single<ChannelState>();

    public static void Init(BaseChannel? channel)
    {
        LogUtil.Log("[Channel]Init");
        State.Channel = channel ?? new AndroidChannel();
        GameRun.Current.SetSingle<IChannel>(State.Channel);
        // Must be set before `Init`, which reads the network state. That is slow, and not needed if the server runs on this computer.
        DeviceFacts.Instance.IsServerHere = static () => AppIdentity.Instance.IsServerHere;
        State.Channel.Init(FrameRoots.Create(FrameRoots.Channel));
        var isDebug = State.Channel.IsDebug();
        State.ServerEnv = isDebug ? ServerEnv.LocalDebug : ServerEnv.NetRelease;
        State.IsRelease = State.Channel.GetBuildType() == AppBuildType.Release;
        var settings = AppConst.Instance;
        AssistSetting.Instance.LogViewerCircleCount = State.IsRelease ? settings.LogViewerCirclesRelease : settings.LogViewerCirclesDebug;
        settings.LogToFile = isDebug;
        NetConfig.InitUrls();
    }

    public static void Dispose()
    {
        State.Channel = null;
        GameRun.Current.SetSingle<IChannel>(null);
    }

    private sealed class ChannelState
    {
        public BaseChannel? Channel { get; set; }

        public bool IsRelease { get; set; }

        public ServerEnv ServerEnv { get; set; }
    }
}
