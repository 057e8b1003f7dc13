/*
 * Builds name and value rows about the device, the program, the window and the file paths. Each
 * method returns an array that mixes two kinds of row: a tuple, converted implicitly to
 * InformationRow, whose value is read once when the method runs, and a Now row, whose function is
 * kept and called again when the page refreshes. A null value means unknown, and InformationWindow
 * shows it as ConsoleSheet.Nothing. Apart from Path, the methods read GameRun.Current, so a run
 * must exist before they are called.
 */
using static Quillmoor.InformationRow;

namespace Quillmoor;

/// <summary>Console rows about the device, the program and the window.</summary>
internal static class DeviceInformation
{
    /// <summary>
    /// Looked up at each use, so the static lambdas below read the run that is current when they
    /// are called.
    /// </summary>
    private static GameRun Run => GameRun.Current;

    private static bool IsMobile => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    /// <summary>
    /// The sensor, location and vibration rows are not probed but repeat IsMobile. A processor
    /// speed of 0 or less and a battery level below 0 become null, while a level of 0.5 gives "50
    /// %". The method's name hides the System namespace inside this class, so the qualified names
    /// need global::.
    /// </summary>
    public static InformationRow[] System() =>
    [
        ("Device Unique ID", DeviceFacts.DeviceId),
        ("Device Name", Environment.MachineName),
        ("Device Type", IsMobile ? "Handheld" : "Desktop"),
        ("Device Model", DeviceFacts.DeviceModel),
        ("Processor Type", DeviceFacts.Processor),
        ("Processor Count", Environment.ProcessorCount),
        ("Processor Frequency", DeviceFacts.ProcessorMHz > 0 ? $"{DeviceFacts.ProcessorMHz} MHz" : null),
        ("System Memory Size", $"{DeviceFacts.MemoryMB} MB"),
        ("Operating System Family", PathUtil.GetPlatformName()),
        ("Operating System", global::System.Runtime.InteropServices.RuntimeInformation.OSDescription),
        ("Battery Status", DeviceFacts.BatteryStatus),
        ("Battery Level", DeviceFacts.BatteryLevel < 0 ? null : DeviceFacts.BatteryLevel.ToString("P0", CultureInfo.InvariantCulture)),
        ("Supports Audio", !Run.Options.Mute),
        ("Supports Location Service", IsMobile),
        ("Supports Accelerometer", IsMobile),
        ("Supports Gyroscope", IsMobile),
        ("Supports Vibration", IsMobile),
    ];

    /// <summary>
    /// Only reachability and focus are Now rows. The others, including the target frame rate, keep
    /// the value they had when the rows were built. While AppFacade.App is null, the product name
    /// and focus are unknown.
    /// </summary>
    public static InformationRow[] Application() =>
    [
        ("Product Name", AppFacade.App?.Identity.ProductName),
        ("Company Name", null),
        ("Game Identifier", AppConst.Instance.PackageName),
        ("Framework Version", "1"),
        ("Game Version", "1"),
        ("Resource Version", "1"),
        ("Application Version", AppConst.Instance.VersionName),
        ("Engine Version", typeof(GameRun).Assembly.GetName().Version),
        ("Platform", PathUtil.GetPlatformName()),
        ("System Language", Run.Host.Language),
        ("Cloud Project Id", null),
        ("Build Guid", typeof(GameRun).Module.ModuleVersionId),
        ("Target Frame Rate", Run.Clock.TargetFrameRate),
        Now("Internet Reachability", static () => DeviceFacts.Instance.Reachability),
        ("Background Loading Priority", null),
        ("Is Playing", true),
        ("Splash Screen Is Finished", true),
        ("Run In Background", true),
        ("Install Name", null),
        ("Install Mode", null),
        ("Sandbox Type", null),
        ("Is Mobile Platform", IsMobile),
        ("Is Console Platform", false),
        ("Is Editor", false),
        Now("Is Focused", static () => AppFacade.App?.IsAppFocus),
        ("Is Batch Mode", Run.Host is HeadlessHost),
    ];

    /// <summary>
    /// Values that can change while the page is open are Now rows; the list of supported modes is
    /// read once. A square screen counts as "Portrait", because the width must be strictly greater
    /// for "Landscape".
    /// </summary>
    public static InformationRow[] Screen() =>
    [
        Now("Current Resolution", static () => Describe(Run.Host.Display)),
        Now("Screen Width", static () => Run.Screen.Width),
        Now("Screen Height", static () => Run.Screen.Height),
        ("Screen DPI", null),
        Now("Screen Orientation", static () => Run.Host.ScreenSize.Width > Run.Host.ScreenSize.Height ? "Landscape" : "Portrait"),
        Now("Is Full Screen", static () => Run.Host.IsFullScreen),
        Now("Full Screen Mode", static () => Run.Host.IsFullScreen ? "Full Screen Window" : "Windowed"),
        ("Sleep Timeout", "Never Sleep"),
        ("Brightness", null),
        ("Cursor Visible", true),
        ("Cursor Lock State", "None"),
        ("Auto Landscape Left", false),
        ("Auto Landscape Right", false),
        ("Auto Portrait", false),
        ("Auto Portrait Upside Down", false),
        Now("Safe Area", static () => $"{Run.Screen.Left}, {Run.Screen.Top}, {Run.Screen.Width} x {Run.Screen.Height}"),
        ("Cutouts", ""),
        ("Support Resolutions", string.Join("; ", Run.Host.DisplayModes.Select(Describe))),
    ];

    /// <summary>
    /// "Log/" is appended without a separator, so the persistent path has to end with one for the
    /// log folder to lie inside it.
    /// </summary>
    public static InformationRow[] Path() =>
    [
        ("Data Path", PathUtil.GetDataPath()),
        ("Persistent Data Path", PathUtil.GetPersistentPath()),
        ("Streaming Assets Path", PathUtil.GetStreamingPath()),
        ("Temporary Cache Path", global::System.IO.Path.GetTempPath()),
        ("Console Log Path", PathUtil.GetPersistentPath() + "Log/"),
    ];

    /// <summary>
    /// Rounds the refresh rate to a whole number: 1920, 1080 and 59.94 give "1920 x 1080 @ 60Hz".
    /// </summary>
    private static string Describe(DisplayMode mode) => $"{mode.Width} x {mode.Height} @ {mode.RefreshRate:0}Hz";
}
