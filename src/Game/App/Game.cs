namespace Quillmoor;

/// <summary>What the game is started with, besides the options of its run.</summary>
public sealed record GameOptions
{
    /// <summary>A build for developers: build type Debug, debug flag on, developer tools within reach.</summary>
    public bool IsDev { get; init; }

    /// <summary>Addresses of game servers, "ws://…" or "wss://…".</summary>
    public IReadOnlyList<string> Servers { get; init; } = [];
}

/// <summary>The way into the game for the program and for tests.</summary>
public static class Game
{
    /// <summary>Runs the whole start, up to the first scene. The run's loop does the rest.</summary>
    public static void Start(GameRun run, GameOptions? options = null)
    {
        run.Enter();
        options ??= new GameOptions();
        AppIdentity.Instance.ServerAddresses = options.Servers;
        AppConst.Instance.IsDebug = options.IsDev;
        AppConst.Instance.BuildType = options.IsDev ? AppBuildType.Debug : AppBuildType.Release;
        run.Scene.Name = MainLauncher.MainSceneName;
        MainLauncher.Instance.SceneMain();
        MainLauncher.Instance.SceneLoadAfter();
    }
}
