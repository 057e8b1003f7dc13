namespace Quillmoor;

/// <summary>Whether there is a network, and where updates come from.</summary>
public static class NetConfig
{
    /// <summary>Where updates of the assets lie; none is configured.</summary>
    public const string UpdateRootUrl = "";

    public static bool IsNetworkAvailable => Channel.Current.IsNetworkAvailable();
}
