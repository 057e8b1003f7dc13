/*
 * Holds the scenes by index and moves the game from one to another. A change first swaps the
 * current scene in SetScene, which runs Exit and Enter at once. SceneSwitchMgr then calls the new
 * scene's SceneLoaded later, from a routine. In between, CurrentScene and AssetLoader already
 * refer to the new scene, though its content is not loaded yet.
 */
namespace Quillmoor;

/// <summary>Contains the scenes and changes the current one.</summary>
public sealed class SceneMgr : BaseMgr<SceneMgr>
{
    public const int MainSceneIndex = 0;
    private readonly Dictionary<int, BaseScene> scenes = [];

    public BaseScene? CurrentScene { get; private set; }

    public int SceneCount => scenes.Count;

    public int? CurrentSceneIndex => CurrentScene?.SceneIndex;

    /// <summary>The asset loader of the current scene, or the shared loader if there is no scene.</summary>
    public AssetLoader AssetLoader => CurrentScene?.AssetLoader ?? ResMgr.Instance.SharedLoader;

    /// <summary>Registers a scene. Ignored if its index is taken.</summary>
    public void RegisterScene(BaseScene scene) => scenes.TryAdd(scene.SceneIndex, scene);

    /// <summary>
    /// Without a current scene the index is null, so the result is false for any number.
    /// </summary>
    public bool IsCurrentScene(int index) => CurrentSceneIndex == index;

    public void InitialMain(object? param = null)
    {
        if (scenes.Count == 0)
            return;
        LogUtil.LogFormat("[SceneMgr]Start To Init Main Scene {0} Idx", MainSceneIndex);
        if (SetScene(GetScene(MainSceneIndex)) is { } scene)
            SceneSwitchMgr.Instance.SwitchInitialScene(scene.SceneLoaded, param);
    }

    /// <param name="param">Passed to the new scene.</param>
    public void SwitchScene(int index, object? param = null)
    {
        LogUtil.LogFormat("[SceneMgr]Switch Scene To {0} Idx", index);
        // Null means that the index is unknown or the scene is already current. Returning here
        // keeps the open screens, which are closed only once the change is certain.
        if (SetScene(GetScene(index)) is not { } scene)
            return;
        UIMgr.Instance.SwitchSceneCloseAllUI();
        SceneSwitchMgr.Instance.SwitchScene(scene.SceneLoaded, param);
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var scene in scenes.Values)
            scene.Dispose();
        scenes.Clear();
    }

    private BaseScene? GetScene(int index)
    {
        if (scenes.TryGetValue(index, out var scene))
            return scene;
        // SetScene gets the null and logs a second error, so an unknown index leaves two entries.
        LogUtil.LogError("[SceneMgr]No Have This Scene: " + index);
        return null;
    }

    private BaseScene? SetScene(BaseScene? scene)
    {
        if (scene == null || scene == CurrentScene)
        {
            LogUtil.LogError("[SceneMgr]Set Scene Failed: " + (scene == null ? "Scene Is Null" : "Switch Repetitive Scene"));
            return null;
        }
        // The old scene exits while it is still current. The new one becomes current before Enter,
        // so code that Enter runs gets the new scene's loader from AssetLoader.
        CurrentScene?.Exit();
        CurrentScene = scene;
        scene.Enter();
        return scene;
    }
}
