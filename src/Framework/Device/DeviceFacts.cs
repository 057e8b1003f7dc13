using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Quillmoor;

public enum NetworkReachability
{
    NotReachable,
    ByCarrierData,
    ByLocalNetwork,
}

/// <summary>Information about the device.</summary>
public sealed class DeviceFacts : Singleton<DeviceFacts>
{
    private const string Unknown = "Unavailable";
    private const string IdKey = "DeviceFacts_deviceId";
    private const string ModelFile = "/sys/class/dmi/id/product_name";

    /// <summary>Set to true to simulate a lost network.</summary>
    public bool IsNetworkLost { get; set; }

    /// <summary>Returns true if the game server runs on this computer. Set by the game.</summary>
    public Func<bool> IsServerHere { get; set; } = static () => false;

    /// <summary>The type of the network connection. A server on this computer is always reachable.</summary>
    public NetworkReachability Reachability =>
        !IsNetworkLost && (IsServerHere() || GameRun.Current.Network.IsUp)
            ? NetworkReachability.ByLocalNetwork
            : NetworkReachability.NotReachable;

    public bool IsNetworkReachable => Reachability != NetworkReachability.NotReachable;

    public bool IsCarrierNetwork => Reachability == NetworkReachability.ByCarrierData;

    public bool IsLocalAreaNetwork => Reachability == NetworkReachability.ByLocalNetwork;

    /// <summary>A random ID of the installation, stored in the settings. It reveals nothing about the computer.</summary>
    public static string DeviceId
    {
        get
        {
            if (PrefsUtil.ReadString(IdKey).Length == 0)
                PrefsUtil.WriteString(IdKey, Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)));
            return PrefsUtil.ReadString(IdKey);
        }
    }

    public static string DeviceModel => File.Exists(ModelFile) ? File.ReadAllText(ModelFile).Trim() : RuntimeInformation.OSDescription;

    public static string GpuName => OrUnknown(GameRun.Current.Host.GraphicsCard);

    /// <summary>The graphics API and its version.</summary>
    public static string GpuType => OrUnknown(GameRun.Current.Host.GraphicsInterface);

    public static bool IsOpenGLES3 => GpuType.StartsWith("OpenGL ES 3", StringComparison.Ordinal);

    public static bool IsOpenGLES2 => GpuType.StartsWith("OpenGL ES 2", StringComparison.Ordinal);

    public static string Processor =>
        ReadProcessor("model name")
        ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER")
        ?? RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>Clock rate of the processor, or 0 if it is unknown.</summary>
    public static int ProcessorMHz => (int)ConvertUtil.ToDouble(ReadProcessor("cpu MHz"));

    public static long MemoryMB => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    /// <summary>Battery level from 0 to 1, or -1 if there is no battery or its level is unknown.</summary>
    public static double BatteryLevel => ReadBattery("capacity") is { } percent ? ConvertUtil.ToDouble(percent) / 100 : -1;

    public static string BatteryStatus => ReadBattery("status") ?? "Unknown";

    /// <summary>Returns the MAC addresses of the network cards. The loopback interface has none.</summary>
    public static IEnumerable<string> GetHardwareAddresses() =>
        NetworkInterface.GetAllNetworkInterfaces()
            .Select(static card => card.GetPhysicalAddress().ToString())
            .Where(static address => address.Trim('0').Length > 0);

    public static string GetDeviceIdentifier() => GetHardwareAddresses().FirstOrDefault(DeviceId);

    public string Describe()
    {
        var screen = GameRun.Current.Screen;
        return string.Join('\n',
            "[AssistDebugMgr]DeviceInfo",
            $"CPU硬件:{Processor}",
            $"CPU核心数量:{Environment.ProcessorCount}",
            $"CPU频率:{ProcessorMHz}MHz",
            $"GPU硬件:{GpuName}",
            $"GPU渲染模式:{GpuType}",
            $"屏幕分辨率:{screen.Width}x{screen.Height}",
            $"屏幕分辨率安全区域:{screen.Left},{screen.Top},{screen.Width},{screen.Height}",
            $"系统内存:{MemoryMB}MB",
            $"是否是小端字节序:{BitConverter.IsLittleEndian}",
            FormattableString.Invariant($"电池电量:{BatteryLevel}"),
            $"电池状态:{BatteryStatus}");
    }

    private static string OrUnknown(string text) => text.Length > 0 ? text : Unknown;

    private static string? ReadBattery(string fact)
    {
        var file = Path.Combine("/sys/class/power_supply/BAT0", fact);
        return File.Exists(file) ? File.ReadAllText(file).Trim() : null;
    }

    /// <summary>Reads a property of the first processor. Only on Linux.</summary>
    private static string? ReadProcessor(string name)
    {
        const string file = "/proc/cpuinfo";
        var lines = File.Exists(file) ? File.ReadLines(file) : [];
        return lines.FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal))?.Split(':', 2)[1].Trim();
    }
}
