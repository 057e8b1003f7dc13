namespace Quillmoor;

/// <summary>The way into the game for the program and for tests.</summary>
public static class Game
{
    /// <summary>
    /// Runs the whole start, up to the first scene; the run's loop does the rest. The run's values may ask for a "dev" build, and name
    /// the addresses of a "server", with commas between them, when the caller names none.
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
}
