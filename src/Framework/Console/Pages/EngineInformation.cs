/*
 * Builds the rows about graphics, the scene, time, the profiler and memory. As with the device
 * rows, a plain tuple is read once when its method runs, while a Now row keeps a function that is
 * called at each refresh. Bytes and Seconds give the sizes and times one format, and names without
 * a known value go through Unknown or carry null. The static lambdas capture nothing and reach the
 * engine through Run and Clock, so they follow the current run.
 */
using static Quillmoor.InformationRow;

namespace Quillmoor;

/// <summary>Console rows about the engine: graphics, scene, time and memory.</summary>
internal static class EngineInformation
{
    /// <summary>
    /// Names only: Graphics passes them to Unknown, which makes one row with a null value for each,
    /// in this order. A name that gets a real value must leave this list, or it would appear twice.
    /// </summary>
    private static readonly string[] GraphicsLimits =
    [
        "Multi Threaded", "Shader Level", "Global Maximum LOD", "Global Render Pipeline", "Active Tier", "Active Color Gamut",
        "Preserve Frame Buffer Alpha", "NPOT Support", "Max Texture Size", "Supported Render Target Count", "Copy Texture Support",
        "Uses Reversed ZBuffer", "Max Cubemap Size", "Graphics UV Starts At Top", "Min Constant Buffer Offset Alignment",
        "Has Hidden Surface Removal On GPU", "Has Dynamic Uniform Array Indexing In Fragment Shaders", "Has Mip Max Level",
        "Supports Sparse Textures", "Supports 3D Textures", "Supports Shadows", "Supports Raw Shadow Depth Sampling",
        "Supports Compute Shader", "Supports Instancing", "Supports 2D Array Textures", "Supports Motion Vectors",
        "Supports Cubemap Array Textures",
        "Supports 3D Render Textures", "Supports Texture Wrap Mirror Once", "Supports Graphics Fence", "Supports Async Compute",
        "Supports Multisampled Textures", "Supports Async GPU Readback", "Supports 32bits Index Buffer", "Supports Hardware Quad Topology",
        "Supports Mip Streaming", "Supports Multisample Auto Resolve", "Supports Separated Render Targets Blend",
        "Supports Set Constant Buffer",
    ];

    private static GameRun Run => GameRun.Current;

    /// <summary>
    /// A property and not a stored field, so a lambda that runs later gets the clock of the run
    /// that is current then.
    /// </summary>
    private static Clock Clock => Run.Clock;

    /// <summary>Returns the rows about graphics. Most values are unknown, because the 2D engine does not use these features.</summary>
    public static InformationRow[] Graphics() =>
    [
        ("Device ID", null),
        ("Device Name", DeviceFacts.GpuName),
        ("Device Vendor ID", null),
        ("Device Vendor", null),
        ("Device Type", DeviceFacts.GpuType.Split(' ')[0]),
        ("Device Version", DeviceFacts.GpuType),
        ("Memory Size", null),
        .. Unknown(GraphicsLimits),
    ];

    /// <summary>
    /// Before a scene is current, CurrentScene is null and the name row shows as unknown. The count
    /// from SceneMgr is read once, while the name, index and root count follow scene changes.
    /// </summary>
    public static InformationRow[] Scene() =>
    [
        ("Scene Count", 1),
        ("Scene Count In Build Settings", SceneMgr.Instance.SceneCount),
        Now("Active Scene Name", static () => SceneMgr.Instance.CurrentScene?.GetType().Name),
        Now("Active Scene Path", static () => Run.Scene.Name),
        Now("Active Scene Build Index", static () => SceneMgr.Instance.CurrentSceneIndex),
        ("Active Scene Is Dirty", false),
        ("Active Scene Is Loaded", true),
        ("Active Scene Is Valid", true),
        Now("Active Scene Root Count", static () => Run.Scene.Roots.Count),
    ];

    /// <summary>
    /// Fixed time is not read from the clock but derived, by rounding the scaled time down to a
    /// whole number of steps. With a time of 1.05 and a step of 0.02, 52.5 steps become 52, and the
    /// row shows "1.0400".
    /// </summary>
    public static InformationRow[] Time() =>
    [
        Now("Time Scale", static () => DescribeTimeScale(Clock.TimeScale)),
        Now("Realtime Since Startup", static () => Seconds(Clock.RealTime)),
        ("Time Since Level Load", null),
        Now("Time", static () => Seconds(Clock.Time)),
        Now("Fixed Time", static () => Seconds(Math.Floor(Clock.Time / Clock.FixedStep) * Clock.FixedStep)),
        Now("Unscaled Time", static () => Seconds(Clock.UnscaledTime)),
        ("Fixed Unscaled Time", null),
        Now("Delta Time", static () => Seconds(Clock.Delta)),
        Now("Fixed Delta Time", static () => Seconds(Clock.FixedStep)),
        Now("Unscaled Delta Time", static () => Seconds(Clock.UnscaledDelta)),
        ("Fixed Unscaled Delta Time", null),
        Now("Smooth Delta Time", static () => Seconds(Clock.SmoothDelta)),
        ("Maximum Delta Time", Seconds(Clock.MaxFrameTime)),
        ("Maximum Particle Delta Time", null),
        Now("Frame Count", static () => Clock.Frame),
        ("Rendered Frame Count", null),
        ("Capture Framerate", 0),
        ("Capture Delta Time", "0"),
        ("In Fixed Time Step", false),
    ];

    /// <summary>
    /// Unused reserved memory is the difference of two separate readings, taken anew at each
    /// refresh. The binary log row shows the file after "True" while ProfilerSaver.File is set, and
    /// "False" while it is null.
    /// </summary>
    public static InformationRow[] Profiler() =>
    [
        ("Supported", true),
        Now("Enabled", static () => ProfilerUtil.Enabled),
        Now("Enable Binary Log", static () => ProfilerSaver.File is { } file ? $"True, {file}" : "False"),
        Now("Area Count", static () => ProfilerUtil.Samplers.Count),
        Bytes("Max Used Memory", static () => MemoryFacts.Peak),
        Bytes("Managed Heap Used", static () => MemoryFacts.HeapUsed),
        Bytes("Managed Heap Total", static () => MemoryFacts.HeapSize),
        Bytes("Used Heap Size", static () => MemoryFacts.HeapUsed),
        Bytes("Total Allocated Memory", static () => MemoryFacts.Allocated),
        Bytes("Total Reserved Memory", static () => MemoryFacts.Reserved),
        Bytes("Total Unused Reserved Memory", static () => MemoryFacts.Reserved - MemoryFacts.Allocated),
        ("Allocated Memory For Graphics Driver", null),
        ("Temp Allocator Size", null),
    ];

    /// <summary>
    /// Adds a word for the speed: 0 gives "0 [Pause]", 0.5 gives "0.5 [Slower]", 1 gives "1
    /// [Normal]" and 2 gives "2 [Faster]". Negative scales count as a pause too. Invariant
    /// formatting keeps the decimal point in every culture.
    /// </summary>
    public static string DescribeTimeScale(double scale) =>
        FormattableString.Invariant($"{scale} [{(scale <= 0 ? "Pause" : scale < 1 ? "Slower" : scale > 1 ? "Faster" : "Normal")}]");

    private static string Seconds(double seconds) => seconds.ToString("0.0000", CultureInfo.InvariantCulture);

    /// <summary>
    /// Wraps the size function in another one, so that both the reading and its formatting are
    /// repeated at each refresh.
    /// </summary>
    private static InformationRow Bytes(string name, Func<long> size) =>
        Now(name, () => ScrollableDebuggerWindow.GetByteLengthString(size()));
}
