/*
 * Hands the game's scenes, message types, modules, commands, interface packages, asset bundles and
 * fonts to the managers that use them. Run walks the Steps array from top to bottom, so the place
 * of an entry in the array is its place in time. The class keeps no state of the game itself; what
 * it creates or names ends up in the managers.
 */
namespace Quillmoor;

/// <summary>Registers the game's scenes, messages, modules and assets with the managers. Runs in this order, before the managers start.</summary>
internal static class Registrations
{
    /// <summary>
    /// Naming a method here only stores it. Nothing is called until Run.
    /// </summary>
    private static readonly Action[] Steps =
    [
        RegisterScenes,
        RegisterMessages,
        ModuleTable.Register,
        RegisterCommands,
        UIBindings.BindAllPackages,
        RegisterBundles,
        RegisterFonts,
        static () => UIMgr.Instance.RegisterCommonPackages("A000_common", "A001_common_newMakeup", "A001_commonModule", "font_wordart"),
    ];

    public static void Run()
    {
        // An exception from a step leaves the loop, so the steps after it do not run.
        foreach (var step in Steps)
            step();
    }

    private static void RegisterScenes()
    {
        foreach (var scene in new BaseScene[] { new GameScene(), new LobbyScene(), new MainScene() })
            SceneMgr.Instance.RegisterScene(scene);
    }

    private static void RegisterCommands()
    {
        GMMgr.Instance.RegisterHolder(GMMgr.FrameGroup, typeof(GM_Frame));
        GMMgr.Instance.RegisterHolder(GMMgr.LogicGroup, typeof(GM_Logic));
        GMMgr.Instance.RegisterHolder(GMMgr.GameGroup, typeof(GM_Game));
    }

    /// <summary>Keeps bundles open that many others depend on.</summary>
    private static void RegisterBundles()
    {
        foreach (var name in new[] { "atlas/common.bytes", "shared/staticshared.bytes", "shared/skeletonlibshared.bytes" })
            AssetBundleMgr.Instance.AddResidentAB(name);
    }

    private static void RegisterFonts()
    {
        UIMgr.Instance.RegisterDefaultFont("hobo");
        UIMgr.Instance.RegisterFont("framd", "Impact");
    }

    private static void RegisterMessages()
    {
        foreach (var (name, type) in ProtoRegistry.Requests)
            WSNetMgr.Instance.RegisterRequestType(name, type);
        foreach (var (name, type) in ProtoRegistry.Answers)
            WSNetMgr.Instance.RegisterResponseType(name, type);
        // The name follows the message type through nameof, so renaming the type also changes the
        // name registered here.
        WSNetMgr.Instance.AddQuietRequest(nameof(C2S_heartbeat));
        WSNetMgr.Instance.AddQuietResponse(nameof(S2C_heartbeat));
    }
}
