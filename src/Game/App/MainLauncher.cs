namespace Quillmoor;

/// <summary>Launches the game from the first scene. A restart does not launch it again.</summary>
public sealed class MainLauncher : Singleton<MainLauncher>, IOutlivesRestart
{
    public const string MainSceneName = "0_Main";
    private bool launched;

    public bool Enabled { get; set; } = true;

    private bool IsMainScene => Enabled && GameRun.Current.Scene.Name == MainSceneName;

    /// <summary>Called when the first scene is active.</summary>
    public void SceneMain()
    {
        if (!IsMainScene)
            return;
        LogUtil.Log("<color=green>[MainLauncher]SceneMain</color>");
        Main();
    }

    /// <summary>Called when the first scene has finished loading.</summary>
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

/// <summary>The root object of the framework.</summary>
public sealed class TesselFrame : SingletonMonoSimple<TesselFrame>;
