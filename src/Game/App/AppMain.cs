namespace Quillmoor;

/// <summary>Creates the application object, after the framework's launcher.</summary>
public static class AppMain
{
    public static void Main()
    {
        LogUtil.LogFormat("[AppMain]Main Time: {0}", GameRun.Current.Clock.RealTime);
        AppConst.Instance.PackageName = AppIdentity.Instance.PackageName;
        AppFacade.Init(ProjectApplication.Instance);
    }
}
