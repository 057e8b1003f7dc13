using System.Net.NetworkInformation;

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
    /// <summary>Lets the network seem lost.</summary>
    public bool IsNetworkLost { get; set; }

    /// <summary>A server on this machine is reached without any network.</summary>
    public NetworkReachability Reachability =>
        !IsNetworkLost && (IsServerHere || NetworkInterface.GetIsNetworkAvailable()) ? NetworkReachability.ByLocalNetwork : NetworkReachability.NotReachable;

    private static bool IsServerHere => AppIdentity.Instance.ServerAddresses.All(static address => new Uri(address).IsLoopback);
}
