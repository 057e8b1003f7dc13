namespace Quillmoor;

/// <summary>Whether there is a network, and where updates come from.</summary>
public static class NetConfig
{
    public static readonly bool IsLittleEndian = BitConverter.IsLittleEndian;

    public static bool IsNetworkAvailable => Channel.Current.IsNetworkAvailable();

    /// <summary>Where updates of the assets lie; null when there are none.</summary>
    public static string? UpdateRootUrl => Now.Root;

    /// <summary>Stands in for the first one.</summary>
    public static string? SecondUrl => Now.Second;

    private static Urls Now => GameRun.Current.Single<Urls>();

    /// <summary>Takes the addresses that the build has for the present kind of server; "--set updateRootUrl" names another.</summary>
    public static void InitUrls()
    {
        (Now.Root, Now.Second) = AppIdentity.Instance.UpdateUrls.GetValueOrDefault(Channel.ServerEnv);
        if (GameRun.Current.Options.Values.TryGetValue("updateRootUrl", out var root))
            Now.Root = root.TrimEnd('/') + '/';
    }

    private sealed class Urls
    {
        public string? Root { get; set; }

        public string? Second { get; set; }
    }
}
