namespace Quillmoor;

/// <summary>Takes the first scene to the game's entry. It launches once, whatever restarts later.</summary>
public sealed class MainLauncher : Singleton<MainLauncher>, IOutlivesRestart
{
    public const string MainSceneName = "0_Main";
    private bool launched;

    public bool Enabled { get; set; } = true;

    private bool IsMainScene => Enabled && GameRun.Current.Scene.Name == MainSceneName;

    /// <summary>The first scene is active.</summary>
    public void SceneMain()
    {
        if (!IsMainScene)
            return;
        LogUtil.Log("<color=green>[MainLauncher]SceneMain</color>");
        Main();
    }

    /// <summary>The first scene has finished loading.</summary>
    public void SceneLoadAfter()
    {
        if (IsMainScene)
            LogUtil.Log("<color=green>[MainLauncher]SceneLoadAfter</color>");
    }

    private void Main()
    {
        if (launched)
            return;
        LogUtil.Log("<color=green>[MainLauncher]Main</color>");
        launched = true;
        AppConst.Instance.LaunchTime = GameRun.Current.Clock.UtcNow;
        var frame = new SceneObject($"{FrameRoots.Frame}_{FrameVersion.Version}_{FrameVersion.ReleaseDate}") { IsPersistent = true };
        FrameRoots.Set(FrameRoots.Frame, frame);
        frame.Add<TesselFrame>();
        FrameRoots.Create(FrameRoots.Launcher).Add<EngineLauncher>().Init(AppMain.Main);
    }
}

/// <summary>The framework's version.</summary>
public static class FrameVersion
{
    public const string Version = "v1.0.2";
    public const string ReleaseDate = "2021/7/29";
}

/// <summary>Marks the object under which everything of the framework hangs.</summary>
public sealed class TesselFrame : SingletonMonoSimple<TesselFrame>;
