/*
 * Lists the managers and hands them to GlobalMgr in row order. ProjectApplication.Enable calls
 * Register before GlobalMgr.StartUp, so that all of them are known when the start begins.
 */
namespace Quillmoor;

/// <summary>
/// All managers, in the order in which they start and end. The modules come first, because the other managers send messages during their start.
/// </summary>
internal static class ManagerTable
{
    /// <summary>
    /// The rows are functions, so reading this table creates no manager. Each Instance is looked up
    /// only when Register reaches its row, and a further call looks it up again instead of reusing
    /// an object kept here.
    /// </summary>
    private static readonly Func<IMgr>[] Rows =
    [
        () => ModuleMgr.Instance,
        () => AssistDebugMgr.Instance,
        () => AssetBundleMgr.Instance,
        () => ConfigMgr.Instance,
        () => ConsoleMgr.Instance,
        () => TimeMgr.Instance,
        () => DispatcherMgr.Instance,
        () => GameMgr.Instance,
        () => GMMgr.Instance,
        () => PermanentAssetMgr.Instance,
        () => LoadPipelineMgr.Instance,
        () => ResMgr.Instance,
        () => SceneMgr.Instance,
        () => VersionMgr.Instance,
        () => WSNetMgr.Instance,
        () => WSNetProxyMgr.Instance,
        () => CoroutineMgr.Instance,
        () => HttpMgr.Instance,
        () => SceneSwitchMgr.Instance,
        () => ScreenshotMgr.Instance,
        () => TestMgr.Instance,
        () => TickMgr.Instance,
        () => TimerMgr.Instance,
        () => VersionUpdateMgr.Instance,
        () => WorldSpaceMgr.Instance,
        () => ChannelMgr.Instance,
        () => GameDataMgr.Instance,
        () => PlayerDataMgr.Instance,
        () => RedSpotMgr.Instance,
        () => TestMgr_Logic.Instance,
        () => CameraMgr.Instance,
        () => AudioMgr.Instance,
        () => UIMgr.Instance,
    ];

    public static void Register()
    {
        foreach (var manager in Rows)
            GlobalMgr.Instance.Register(manager());
    }
}
