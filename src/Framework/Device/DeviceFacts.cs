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

/// <summary>What the game asks of the machine it runs on.</summary>
public sealed class DeviceFacts : Singleton<DeviceFacts>
{
    private const string Unknown = "Unavailable";
    private const string IdKey = "DeviceFacts_deviceId";
    private const string ModelFile = "/sys/class/dmi/id/product_name";

    /// <summary>Lets the network seem lost.</summary>
    public bool IsNetworkLost { get; set; }

    /// <summary>The game tells whether its server runs on this machine.</summary>
    public Func<bool> IsServerHere { get; set; } = static () => false;

    /// <summary>A server on this machine is reached without any network.</summary>
    public NetworkReachability Reachability =>
        !IsNetworkLost && (IsServerHere() || GameRun.Current.Network.IsUp)
            ? NetworkReachability.ByLocalNetwork
            : NetworkReachability.NotReachable;

    public bool IsNetworkReachable => Reachability != NetworkReachability.NotReachable;

    public bool IsCarrierNetwork => Reachability == NetworkReachability.ByCarrierData;

    public bool IsLocalAreaNetwork => Reachability == NetworkReachability.ByLocalNetwork;

    /// <summary>Made up once, so it says nothing of the machine, and kept with the settings.</summary>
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

    /// <summary>The interface to the graphics card, with its version.</summary>
    public static string GpuType => OrUnknown(GameRun.Current.Host.GraphicsInterface);

    public static bool IsOpenGLES3 => GpuType.StartsWith("OpenGL ES 3", StringComparison.Ordinal);

    public static bool IsOpenGLES2 => GpuType.StartsWith("OpenGL ES 2", StringComparison.Ordinal);

    public static string Processor =>
        ReadProcessor("model name")
        ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER")
        ?? RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>0 where the system does not tell it.</summary>
    public static int ProcessorMHz => (int)ConvertUtil.ToDouble(ReadProcessor("cpu MHz"));

    public static long MemoryMB => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    /// <summary>0 to 1; below 0 where there is no battery or the system does not tell.</summary>
    public static double BatteryLevel => ReadBattery("capacity") is { } percent ? ConvertUtil.ToDouble(percent) / 100 : -1;

    public static string BatteryStatus => ReadBattery("status") ?? "Unknown";

    /// <summary>The addresses that network cards were built with, in the order of the system. The one that leads back to the machine has none.</summary>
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

    /// <summary>Linux describes its processors in a file; the first one stands for all.</summary>
    private static string? ReadProcessor(string name)
    {
        const string file = "/proc/cpuinfo";
        var lines = File.Exists(file) ? File.ReadLines(file) : [];
        return lines.FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal))?.Split(':', 2)[1].Trim();
    }
}
