/*
 * Builds the list of pages that the console registers in `OnWake`, right after its log page and
 * outside release builds. The slashes in a path become nested tab groups during registration. A
 * group takes its place when the first path that names it is added, so the order of this list is
 * the order of the tabs. Each path must be unique, because registering one twice throws.
 */
namespace Quillmoor;

/// <summary>Creates all pages except the log, in the order of their tabs.</summary>
internal static class DebuggerPages
{
    /// <summary>
    /// The collection is built at once, so all page objects exist when this returns, and each call
    /// makes new ones. The top tabs become Console, GM, Information, Profiler and Other.
    /// "Information/Other" is a group inside Information, separate from the top tab Other. The
    /// information pages receive functions instead of values, so nothing is read here.
    /// </summary>
    public static IEnumerable<(string Path, DebuggerWindow Page)> Create(DebuggerConsoleMB console) =>
    [
        ("GM/Frame", new GMCommandWindow(console, GMMgr.FrameGroup)),
        ("GM/Logic", new GMCommandWindow(console, GMMgr.LogicGroup)),
        ("GM/Game", new GMCommandWindow(console, GMMgr.GameGroup)),
        ("Information/System", new InformationWindow(("System Information", DeviceInformation.System))),
        ("Information/Environment", new InformationWindow(("Environment Information", DeviceInformation.Application))),
        ("Information/Screen", new InformationWindow(("Screen Information", DeviceInformation.Screen))),
        ("Information/Graphics", new InformationWindow(("Graphics Information", EngineInformation.Graphics))),
        ("Information/Other/Scene", new InformationWindow(("Scene Information", EngineInformation.Scene))),
        ("Information/Other/Path", new InformationWindow(("Path Information", DeviceInformation.Path))),
        ("Information/Other/Time", new InformationWindow(("Time Information", EngineInformation.Time))),
        ("Information/Other/Quality", new QualityInformationWindow()),
        ("Information/Other/Web Player", new InformationWindow(("Web Player Information", static () => [("Absolute URL", "")]))),
        ("Profiler/Summary", new InformationWindow(("Profiler Information", EngineInformation.Profiler))),
        ("Profiler/Memory/Summary", new RuntimeMemorySummaryWindow()),
        ("Profiler/Memory/All", new RuntimeMemoryInformationWindow("Object", typeof(object))),
        ("Profiler/Memory/Texture", new RuntimeMemoryInformationWindow("Texture", typeof(Texture))),
        ("Profiler/Memory/Mesh", new RuntimeMemoryInformationWindow("Mesh")),
        ("Profiler/Memory/Material", new RuntimeMemoryInformationWindow("Material", typeof(Material))),
        ("Profiler/Memory/Shader", new RuntimeMemoryInformationWindow("Shader", typeof(Shader))),
        ("Profiler/Memory/MotionClip", new RuntimeMemoryInformationWindow("MotionClip", typeof(UITransitionPlan))),
        ("Profiler/Memory/AudioClip", new RuntimeMemoryInformationWindow("AudioClip", typeof(AudioClip))),
        ("Profiler/Memory/Font", new RuntimeMemoryInformationWindow("Font", typeof(TextFont))),
        ("Profiler/Memory/TextAsset", new RuntimeMemoryInformationWindow("TextAsset", typeof(TextAsset))),
        ("Profiler/Memory/DataAsset", new RuntimeMemoryInformationWindow("DataAsset", typeof(DataAsset))),
        ("Other/Settings", new SettingsWindow(console)),
    ];
}
