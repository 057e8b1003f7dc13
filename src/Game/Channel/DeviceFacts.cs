using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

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

    /// <summary>Lets the network seem lost.</summary>
    public bool IsNetworkLost { get; set; }

    /// <summary>A server on this machine is reached without any network.</summary>
    public NetworkReachability Reachability =>
        !IsNetworkLost && (IsServerHere || NetworkInterface.GetIsNetworkAvailable())
            ? NetworkReachability.ByLocalNetwork
            : NetworkReachability.NotReachable;

    public static string Processor =>
        ReadProcessor("model name")
        ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER")
        ?? RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>0 where the system does not tell it.</summary>
    public static int ProcessorMHz => (int)ConvertUtil.ToDouble(ReadProcessor("cpu MHz"));

    public static long MemoryMB => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    private static bool IsServerHere =>
        AppIdentity.Instance.ServerAddresses.All(static address => Uri.TryCreate(address, UriKind.Absolute, out var server) && server.IsLoopback);

    public string Describe()
    {
        var screen = GameRun.Current.Screen;
        return string.Join('\n',
            "[AssistDebugMgr]DeviceInfo",
            $"CPU硬件:{Processor}",
            $"CPU核心数量:{Environment.ProcessorCount}",
            $"CPU频率:{ProcessorMHz}MHz",
            $"GPU硬件:{Unknown}",
            $"GPU渲染模式:{Unknown}",
            $"屏幕分辨率:{screen.Width}x{screen.Height}",
            $"屏幕分辨率安全区域:{screen.Left},{screen.Top},{screen.Width},{screen.Height}",
            $"系统内存:{MemoryMB}MB",
            $"是否是小端字节序:{BitConverter.IsLittleEndian}",
            "电池电量:-1",
            "电池状态:Unknown");
    }

    /// <summary>Linux describes its processors in a file; the first one stands for all.</summary>
    private static string? ReadProcessor(string name)
    {
        const string file = "/proc/cpuinfo";
        var lines = File.Exists(file) ? File.ReadLines(file) : [];
        return lines.FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal))?.Split(':', 2)[1].Trim();
    }
}
