namespace Quillmoor;

/// <summary>Creates and starts the application object. Called when the framework's launcher has finished.</summary>
public static class AppMain
{
    public static void Main()
    {
        LogUtil.LogFormat("[AppMain]Main Time: {0}", GameRun.Current.Clock.RealTime);
        AppConst.Instance.PackageName = AppIdentity.Instance.PackageName;
        AppFacade.Init(ProjectApplication.Instance);
    }
}
