/*
 * Passes quit, restart and scene requests on to the application facade and the scene manager, and
 * keeps the pause state itself. Pause and Resume work as a pair through IsPaused and
 * savedTimeScale.
 */
namespace Quillmoor;

/// <summary>Quits, restarts, pauses and enters the game's main scene.</summary>
public sealed class GameMgr : BaseMgr<GameMgr>
{
    private float savedTimeScale = 1;

    public bool IsPaused { get; private set; }

    public static void Quit()
    {
        LogUtil.Log("[GameMgr]Quit");
        AppFacade.Quit();
    }

    public static void Restart()
    {
        LogUtil.Log("[GameMgr]Restart");
        AppFacade.Restart();
    }

    /// <summary>Stops game time. A second call is ignored, because it would overwrite the saved time scale.</summary>
    public void Pause()
    {
        if (IsPaused)
            return;
        LogUtil.Log("[GameMgr]Pause");
        // Set before the dispatch, so a listener that calls Pause again returns at the guard.
        IsPaused = true;
        AppDispatcher.Instance.Dispatch(AppMsg.GamePause);
        AudioMgr.Instance.PauseAllSource();
        // Must be read before the scale becomes 0: a game running at 2 saves 2, and Resume sets 2
        // again.
        savedTimeScale = TimeScaleUtil.GetTimeScale();
        TimeScaleUtil.SetTimeScale(0);
    }

    public void Resume()
    {
        // Without a pause, savedTimeScale is 1 or left from an earlier pause and must not replace
        // the current scale.
        if (!IsPaused)
            return;
        LogUtil.Log("[GameMgr]Resume");
        IsPaused = false;
        AppDispatcher.Instance.Dispatch(AppMsg.GameResume);
        AudioMgr.Instance.UnPauseAllSource();
        TimeScaleUtil.SetTimeScale(savedTimeScale);
    }

    public void InitialMain()
    {
        LogUtil.Log("[GameMgr]InitialMain");
        SceneMgr.Instance.InitialMain();
    }

    public void EnterMain()
    {
        LogUtil.Log("[GameMgr]EnterMain");
        SceneMgr.Instance.SwitchScene(SceneMgr.MainSceneIndex);
    }
}
