namespace Quillmoor;

/// <summary>Network availability and the addresses of content updates.</summary>
public static class NetConfig
{
    public static readonly bool IsLittleEndian = BitConverter.IsLittleEndian;

    public static bool IsNetworkAvailable => Channel.Current.IsNetworkAvailable();

    /// <summary>Base address of the content updates, or null if there are none.</summary>
    public static string? UpdateRootUrl => Now.Root;

    /// <summary>Fallback for <see cref="UpdateRootUrl"/>.</summary>
    public static string? SecondUrl => Now.Second;

    private static Urls Now => GameRun.Current.Single<Urls>();

    /// <summary>Reads the addresses that belong to the server environment. "--set updateRootUrl" overrides the first one.</summary>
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
