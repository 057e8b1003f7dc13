namespace Quillmoor;

/// <summary>The root objects of the framework in the scene.</summary>
public static class FrameRoots
{
    public const string Frame = "[TesselFrame]";
    public const string Launcher = "[Launcher]";
    public const string EventSystem = "[EngineEventSystem]";
    public const string Application = "[Application]";
    public const string PlatformOS = "[PlatformOS]";
    public const string Channel = "[Channel]";
    public const string CoreSDK = "[CoreSDK]";
    public const string EngineSingleton = "[EngineSingleton]";
    public const string MonoManager = "[MonoManager]";
    public const string Dispatcher = "[Dispatcher]";
    public const string Loader = "[Loader]";
    public const string Singleton = "[Singleton]";
    public const string WorldSpace = "[WorldSpace]";
    public const string Camera = "[Camera]";
    public const string UI = "[UI]";
    public const string UICache = "[UICache]";
    public const string GamePlay = "[GamePlay]";

    /// <summary>Suffix in the name of a copied object.</summary>
    public const string CloneSuffix = "(Clone)";

    private static Dictionary<string, SceneObject> Roots => GameRun.Current.Single<RootTable>().Roots;

    public static SceneObject? Find(string name) => Roots.GetValueOrDefault(name) is { IsAlive: true } root ? root : null;

    public static void Set(string name, SceneObject root) => Roots[name] = root;

    /// <summary>Creates a root object as a child of the frame root and registers it.</summary>
    public static SceneObject Create(string name) => Roots[name] = new SceneObject(name, Find(Frame));

    /// <summary>Makes a singleton a child of its group object. Does nothing if "[EngineSingleton]" does not exist.</summary>
    public static void AttachToGroup(SceneObject item, string groupName)
    {
        if (Find(EngineSingleton) is not { } singletons)
            return;
        if (groupName.Length == 0)
        {
            item.SetParent(singletons, keepWorld: false);
            return;
        }
        var group = singletons.Find(groupName) ?? new SceneObject(groupName, singletons);
        Set(groupName, group);
        item.SetParent(group, keepWorld: false);
    }

    private sealed class RootTable : IOutlivesRestart
    {
        public Dictionary<string, SceneObject> Roots { get; } = [];
    }
}
