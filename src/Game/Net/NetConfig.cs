namespace Quillmoor;

/// <summary>Addresses of web services by server environment, and the question for the network.</summary>
public static class NetConfig
{
    /// <summary>Where updates of the assets lie; none is configured.</summary>
    public const string UpdateRootUrl = "";

    public static bool IsNetworkAvailable => Channel.Current.IsNetworkAvailable();
}
