namespace Quillmoor;

/// <summary>Entry point of the game for the program and for tests.</summary>
public static class Game
{
    /// <summary>
    /// Starts the game and loads the first scene. Afterwards <see cref="GameRun.Step"/> runs it. The option "dev" makes it a debug build. If
    /// <paramref name="server"/> is null, the option "server" contains the server's addresses, separated by commas.
    /// </summary>
    public static void Start(GameRun run, string? server = null)
    {
        run.Enter();
        var values = run.Options.Values;
        AppIdentity.Instance.ServerAddresses = (server ?? values.GetValueOrDefault("server", "")).Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        AppIdentity.Instance.WeakNetworkMode = values.GetValueOrDefault("weakNetwork") == "true";
        AppConst.Instance.IsDebug = values.ContainsKey("dev");
        AppConst.Instance.BuildType = AppConst.Instance.IsDebug ? AppBuildType.Debug : AppBuildType.Release;
        run.Scene.Name = MainLauncher.MainSceneName;
        MainLauncher.Instance.SceneMain();
        MainLauncher.Instance.SceneLoadAfter();
    }

    /// <summary>
    /// Returns the secret key and the uid of the player on this device. A server in the same program needs them before it accepts connections. The
    /// key is null if it cannot be saved, and on a phone, where the platform creates it after the start. The uid is null before the first login.
    /// </summary>
    public static (string? Key, string? Uid) FindPlayer(GameRun run)
    {
        run.Enter();
        if (AppIdentity.Instance.SdkList.OfType<BaseChannel>().FirstOrDefault() is not { } channel)
            return default;
        // `GetLocalUid` needs the channel to decrypt the stored uid.
        run.SetSingle<IChannel>(channel);
        return (LoginLocalCache.KeepAid(channel.GetAid()), LoginLocalCache.GetLocalUid());
    }
}
